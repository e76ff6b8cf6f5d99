using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>What happens to a call on its way.</summary>
public enum CallOutcome
{
    Succeeds,

    /// <summary>It never reaches the server.</summary>
    Unreachable,

    /// <summary>It does its work, but nobody hears of it.</summary>
    ResponseLost,

    /// <summary>It waits for as long as the client does.</summary>
    TimesOut,

    /// <summary>The server stumbles, and does nothing.</summary>
    ServerError,
}

/// <summary>
/// A game server in memory that does as a real one would: accounts with several identities, sessions that expire, objects
/// with versions.
/// </summary>
public sealed class FakeGameServer
{
    readonly Dictionary<string, Account> _accounts = [];
    readonly Dictionary<string, ServerSession> _sessions = [];
    int _counter;

    /// <summary>The server's own clock, whatever the device thinks.</summary>
    public Func<DateTime> GetUtcNow { get; set; } = () => Clock.UtcNow;

    public long SessionLifetimeSeconds { get; set; } = 3600;

    public float ResponseDelaySeconds { get; set; }

    /// <summary>How long a client waits for an answer.</summary>
    public float TimeoutSeconds { get; set; } = 5;

    /// <summary>Asked for every call.</summary>
    public Func<CallOutcome> GetCallOutcome { get; set; } = () => CallOutcome.Succeeds;

    /// <summary>It can merge accounts, which a plain server cannot.</summary>
    public bool SupportsAccountMerging { get; set; } = true;

    /// <summary>The names of all calls that were made, lost ones too.</summary>
    public List<string> CallNames { get; } = [];

    public int AccountCount => _accounts.Count;

    public IGameServerClient NewClient() => new FakeGameServerClient(this);

    /// <summary>All that this identity's account holds; null without an account.</summary>
    public IReadOnlyDictionary<string, StorageObject>? GetStoredObjects(LoginIdentity identity) =>
        Find(identity)?.Objects;

    /// <summary>From now on every session has to be renewed or begun anew.</summary>
    public void ExpireSessions()
    {
        foreach (var ticket in _sessions.Values)
            ticket.ExpireTime = Seconds;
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
        // The right address with a wrong password.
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
        && _sessions.GetValueOrDefault(session.AuthToken) is { } ticket
        && ticket.ExpireTime > Seconds
            ? ticket.Account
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
