namespace Tolva2.Cloud;

/// <summary>The account that players have at the maker of their device. A desktop offers none.</summary>
public abstract class PlatformAuthProvider(NakamaServer nakama, LoginIdentityKind platform)
    : NakamaAuthProvider(nakama)
{
    /// <summary>Signs the player in there and answers a code for the game server, or null; where nobody does, there is none.</summary>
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
