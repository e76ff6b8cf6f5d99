namespace Tolva2.Cloud;

/// <summary>Base class for signing in with an account of the device's platform, which desktop computers do not have.</summary>
public abstract class PlatformAuthProvider(NakamaServer nakama, LoginIdentityKind platform)
    : NakamaAuthProvider(nakama)
{
    /// <summary>
    /// Signs the player in on the platform and returns a code for the game server, or null if that fails. The function itself is
    /// null on platforms without accounts.
    /// </summary>
    public static Func<LoginIdentityKind, Task<string?>>? RequestAuthCode { get; set; }

    public sealed override bool IsAvailable => RequestAuthCode is not null;

    protected sealed override async Task<LoginIdentity?> RequestLoginIdentity() =>
        RequestAuthCode is not null && await RequestAuthCode(platform) is { } code
            ? new(platform, code)
            : null;
}

public sealed class GooglePlayAuthProvider(NakamaServer nakama)
    : PlatformAuthProvider(nakama, LoginIdentityKind.Google);

public sealed class AppleAuthProvider(NakamaServer nakama)
    : PlatformAuthProvider(nakama, LoginIdentityKind.Apple);
