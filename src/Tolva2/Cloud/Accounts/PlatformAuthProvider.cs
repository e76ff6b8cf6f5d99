namespace Tolva2.Cloud;

/// <summary>The account that players have at the maker of their device. A desktop offers none.</summary>
public abstract class PlatformAuthProvider(NakamaServer nakama, IdentityKind platform)
    : NakamaAuthProvider(nakama)
{
    /// <summary>Signs the player in there and answers a code for the game server, or null; where nobody does, there is none.</summary>
    public static Func<IdentityKind, Task<string?>>? SignInToPlatform { get; set; }

    public sealed override bool IsAvailable => SignInToPlatform is not null;

    protected sealed override async Task<Identity?> RequestIdentity() =>
        SignInToPlatform is not null && await SignInToPlatform(platform) is { } code
            ? new(platform, code)
            : null;
}

public sealed class GooglePlayAuthProvider(NakamaServer nakama)
    : PlatformAuthProvider(nakama, IdentityKind.Google);

public sealed class AppleAuthProvider(NakamaServer nakama)
    : PlatformAuthProvider(nakama, IdentityKind.Apple);
