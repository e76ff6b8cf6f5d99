using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>What happens to a call to the <see cref="FakeGameServer"/>.</summary>
public enum CallOutcome
{
    Succeeds,

    /// <summary>The call never reaches the server.</summary>
    Unreachable,

    /// <summary>The server does what it was asked to do, but its response is lost.</summary>
    ResponseLost,

    /// <summary>The call never reaches the server, and the client waits until the timeout.</summary>
    TimesOut,

    /// <summary>The server reports an internal error and does nothing.</summary>
    ServerError,
}

/// <summary>
/// Game server in memory. Like a real one, it has accounts with several identities, sessions that expire, and stored objects with
/// versions.
/// </summary>
public sealed class FakeGameServer
{
    readonly Dictionary<string, Account> _accounts = [];
    readonly Dictionary<string, ServerSession> _sessions = [];
    int _counter;

    /// <summary>The server's clock. The clock of the player's computer can show another time.</summary>
    public Func<DateTime> GetUtcNow { get; set; } = () => Clock.UtcNow;

    public long SessionLifetimeSeconds { get; set; } = 3600;

    public float ResponseDelaySeconds { get; set; }

    /// <summary>How long a client waits before a call without a response fails.</summary>
    public float TimeoutSeconds { get; set; } = 5;

    /// <summary>Called for each call to the server, to decide what happens to the call.</summary>
    public Func<CallOutcome> GetCallOutcome { get; set; } = () => CallOutcome.Succeeds;

    /// <summary>Whether the server can merge two accounts. Real servers can do so only with an extension.</summary>
    public bool SupportsAccountMerging { get; set; } = true;

    /// <summary>Names of all calls that clients have made, including those that never reached the server.</summary>
    public List<string> CallNames { get; } = [];

    public int AccountCount => _accounts.Count;

    public IGameServerClient NewClient() => new FakeGameServerClient(this);

    /// <summary>Returns all objects stored in the identity's account, or null if there is no such account.</summary>
    public IReadOnlyDictionary<string, StorageObject>? GetStoredObjects(LoginIdentity identity) =>
        Find(identity)?.Objects;

    /// <summary>Ends all sessions, so that each client must log in again.</summary>
    public void ExpireSessions()
    {
        foreach (var session in _sessions.Values)
            session.ExpireTime = Seconds;
    }

    internal long Seconds => GetUtcNow().ToUnixSeconds();

    internal GameServerSession LogIn(LoginIdentity identity, bool createAccount)
    {
        var account = Find(identity);
        if (account is null && !createAccount)
            throw MakeException(GrpcStatusCode.NotFound, "User account not found.");
        if (account is null)
            _accounts.Add(
                $"user-{++_counter}",
                account = new($"user-{_counter}") { Identities = { identity } }
            );
        // An account with this ID exists, but the password is wrong.
        if (!account.Identities.Contains(identity))
            throw MakeException(GrpcStatusCode.Unauthenticated, "Invalid credentials.");
        return StartSession(account);
    }

    internal void Link(GameServerSession? session, LoginIdentity identity)
    {
        var account = GetAccount(session);
        if (Find(identity) is { } owner && owner != account)
            throw MakeException(GrpcStatusCode.AlreadyExists, $"{identity} is already in use.");
        account.Identities.Add(identity);
    }

    internal IReadOnlyList<StorageObject> Read(
        GameServerSession? session,
        IReadOnlyCollection<string> keys
    )
    {
        var objects = GetAccount(session).Objects;
        return [.. keys.Where(objects.ContainsKey).Select(key => objects[key])];
    }

    internal IReadOnlyList<StorageObjectAck> Write(
        GameServerSession? session,
        IReadOnlyCollection<StorableObject> written
    )
    {
        var objects = GetAccount(session).Objects;
        if (written.Any(one => objects.GetValueOrDefault(one.Key)?.Version != one.Version))
            throw MakeException(
                GrpcStatusCode.InvalidArgument,
                "Storage write rejected - version check failed."
            );
        foreach (var one in written)
            objects[one.Key] = new(one.Key, one.Value, $"v{++_counter}", GetUtcNow());
        return [.. written.Select(one => new StorageObjectAck(one.Key, objects[one.Key].Version))];
    }

    internal bool MergeAccount(GameServerSession? session, GameServerSession otherAccountSession)
    {
        var (account, other) = (GetAccount(session), GetAccount(otherAccountSession));
        if (!SupportsAccountMerging)
            return false;
        account.Identities.AddRange(other.Identities);
        Delete(other);
        return true;
    }

    internal void DeleteAccount(GameServerSession? session) => Delete(GetAccount(session));

    internal static GameServerException MakeException(GrpcStatusCode status, string message) =>
        new(
            status,
            status switch
            {
                GrpcStatusCode.InvalidArgument => 400,
                GrpcStatusCode.Unauthenticated => 401,
                GrpcStatusCode.NotFound => 404,
                GrpcStatusCode.AlreadyExists => 409,
                _ => 500,
            },
            message
        );

    GameServerSession StartSession(Account account)
    {
        var session = new GameServerSession(
            account.UserId,
            $"token-{Guid.NewGuid():N}",
            Seconds + SessionLifetimeSeconds
        );
        _sessions[session.AuthToken] = new(account) { ExpireTime = session.ExpireTime };
        return session;
    }

    Account GetAccount(GameServerSession? session) =>
        session is not null
        && _sessions.GetValueOrDefault(session.AuthToken) is { } serverSession
        && serverSession.ExpireTime > Seconds
            ? serverSession.Account
            : throw MakeException(GrpcStatusCode.Unauthenticated, "Auth token invalid or expired.");

    void Delete(Account account)
    {
        _accounts.Remove(account.UserId);
        foreach (var (token, _) in _sessions.Where(entry => entry.Value.Account == account))
            _sessions.Remove(token);
    }

    Account? Find(LoginIdentity identity) =>
        _accounts.Values.FirstOrDefault(account =>
            account.Identities.Exists(own => HasSameId(own, identity))
        );

    static bool HasSameId(LoginIdentity one, LoginIdentity other) =>
        (one.Kind, one.Id) == (other.Kind, other.Id);

    sealed class Account(string userId)
    {
        public string UserId => userId;

        public List<LoginIdentity> Identities { get; } = [];

        public Dictionary<string, StorageObject> Objects { get; } = [];
    }

    sealed class ServerSession(Account account)
    {
        public Account Account => account;

        public long ExpireTime { get; set; }
    }
}
