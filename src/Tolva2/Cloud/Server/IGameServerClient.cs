namespace Tolva2.Cloud;

/// <summary>
/// A line to the game server for one account. A refusal throws a <see cref="GameServerException"/>; where no answer comes, a
/// call throws whatever the line says. Calls that were lost may have done their work.
/// </summary>
public interface IGameServerClient
{
    /// <summary>Null before the first login.</summary>
    GameServerSession? Session { get; }

    /// <summary>Opens the account that this identity belongs to. Without one the server makes it, or refuses with NotFound.</summary>
    Task LogIn(LoginIdentity identity, bool createAccount);

    /// <summary>Lets this identity open the account too; AlreadyExists where it belongs to another one.</summary>
    Task Link(LoginIdentity identity);

    /// <summary>The account's own objects with these keys. Those that the server does not hold are missing.</summary>
    Task<IReadOnlyList<StorageObject>> Read(IReadOnlyCollection<string> keys);

    /// <summary>
    /// Writes all of them or none: InvalidArgument where the server holds another version of one. Without a version there must
    /// be none yet.
    /// </summary>
    Task<IReadOnlyList<StorageObjectAck>> Write(IReadOnlyCollection<StorableObject> objects);

    /// <summary>
    /// Lets this account take over the identities of the one behind the session, which ends. False where the server offers no such thing.
    /// </summary>
    Task<bool> MergeAccount(GameServerSession otherAccountSession);

    Task DeleteAccount();
}

public enum LoginIdentityKind
{
    Device,
    Email,
    Google,
    Apple,
}

/// <summary>What opens an account.</summary>
/// <param name="Id">The device's id, the address, or the platform's code.</param>
public sealed record LoginIdentity(LoginIdentityKind Kind, string Id, string Password = "")
{
    /// <summary>Whatever it holds opens the account, so no log ever shows it.</summary>
    public override string ToString() => $"{Kind}";
}

/// <param name="ExpireTime">In seconds since 1970, by the server's clock.</param>
public sealed record GameServerSession(string UserId, string AuthToken, long ExpireTime)
{
    /// <summary>The token opens the account, so no log ever shows it.</summary>
    public override string ToString() => UserId;
}

/// <summary>An object as the server holds it.</summary>
/// <param name="Version">Says nothing but whether it is the same.</param>
public sealed record StorageObject(string Key, string Value, string Version, DateTime UpdateTime);

/// <summary>An object to write over the version that was seen last, if any.</summary>
public sealed record StorableObject(string Key, string Value, string? Version);

/// <summary>What the server calls the version that it has just written.</summary>
public sealed record StorageObjectAck(string Key, string Version);

public enum GrpcStatusCode
{
    InvalidArgument = 3,
    NotFound = 5,
    AlreadyExists = 6,
    Internal = 13,
    Unauthenticated = 16,
}

/// <summary>The game server answered, and refused.</summary>
public sealed class GameServerException(GrpcStatusCode status, int httpStatus, string message)
    : Exception(message)
{
    public GrpcStatusCode Status => status;

    public int HttpStatus => httpStatus;
}
