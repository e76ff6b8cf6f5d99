namespace Tolva2.Cloud;

/// <summary>
/// Connection to the game server for one account. If the server refuses a request, the method throws a
/// <see cref="GameServerException"/>. If there is no answer, it throws another exception, but the server may have done what was
/// asked.
/// </summary>
public interface IGameServerClient
{
    /// <summary>The session of the account, or null before the first login.</summary>
    GameServerSession? Session { get; }

    /// <summary>
    /// Logs in to the account with this identity. If there is none, the server creates it or, if <paramref name="createAccount"/>
    /// is false, refuses with <see cref="GrpcStatusCode.NotFound"/>.
    /// </summary>
    Task LogIn(LoginIdentity identity, bool createAccount);

    /// <summary>
    /// Adds an identity with which the player can log in to this account. If it belongs to another account, the server refuses
    /// with <see cref="GrpcStatusCode.AlreadyExists"/>.
    /// </summary>
    Task Link(LoginIdentity identity);

    /// <summary>Returns the account's objects with these keys. Objects that do not exist are left out.</summary>
    Task<IReadOnlyList<StorageObject>> ReadStorageObjects(IReadOnlyCollection<string> keys);

    /// <summary>
    /// Writes all objects or none. The server refuses with <see cref="GrpcStatusCode.InvalidArgument"/> if it has another version
    /// of an object than the given one, or if it has the object although no version is given.
    /// </summary>
    Task<IReadOnlyList<StorageObjectAck>> WriteStorageObjects(
        IReadOnlyCollection<StorableObject> objects
    );

    /// <summary>
    /// Moves all identities of another account to this one, and deletes the other account. Returns false if the server does not
    /// support this.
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

/// <summary>A login that opens an account. An account can have several.</summary>
/// <param name="Id">The id of the device, an email address, or a code from the platform.</param>
public sealed record LoginIdentity(LoginIdentityKind Kind, string Id, string Password = "")
{
    /// <summary>Returns only the kind, because the login data must never appear in a log.</summary>
    public override string ToString() => $"{Kind}";
}

/// <summary>A session on the game server, which begins with a login and ends after some time.</summary>
/// <param name="ExpireTime">When the session ends, in seconds since 1970 by the server's clock.</param>
public sealed record GameServerSession(string UserId, string AuthToken, long ExpireTime)
{
    /// <summary>Returns only the id, because the token opens the account and must never appear in a log.</summary>
    public override string ToString() => UserId;
}

/// <summary>An object that an account stores on the server.</summary>
/// <param name="Version">Changes whenever the object is written. It does not tell which of two versions is newer.</param>
public sealed record StorageObject(string Key, string Value, string Version, DateTime UpdateTime);

/// <summary>An object to write to the server. It replaces the given version there, or is new if the version is null.</summary>
public sealed record StorableObject(string Key, string Value, string? Version);

/// <summary>Confirms that the server has written an object, and contains the object's new version.</summary>
public sealed record StorageObjectAck(string Key, string Version);

public enum GrpcStatusCode
{
    InvalidArgument = 3,
    NotFound = 5,
    AlreadyExists = 6,
    Internal = 13,
    Unauthenticated = 16,
}

/// <summary>Thrown if the game server refuses a request.</summary>
public sealed class GameServerException(GrpcStatusCode status, int httpStatus, string message)
    : Exception(message)
{
    public GrpcStatusCode Status => status;

    public int HttpStatus => httpStatus;
}
