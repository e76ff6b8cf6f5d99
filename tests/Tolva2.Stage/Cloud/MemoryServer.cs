using Tolva2.Cloud;

namespace Tolva2.Stage;

/// <summary>What happens to a call on its way.</summary>
public enum Fate
{
    Works,

    /// <summary>It never reaches the server.</summary>
    Dead,

    /// <summary>It does its work, but nobody hears of it.</summary>
    LosesAnswer,

    /// <summary>It waits for as long as the client does.</summary>
    Silent,

    /// <summary>The server stumbles, and does nothing.</summary>
    Stumbles,
}

/// <summary>
/// A game server in memory that does as a real one would: accounts with several identities, sessions that expire, objects
/// with versions.
/// </summary>
public sealed class MemoryServer
{
    readonly Dictionary<string, Account> _accounts = [];
    readonly Dictionary<string, Ticket> _tickets = [];
    int _counter;

    /// <summary>The server's own clock, whatever the device thinks.</summary>
    public Func<DateTime> Now { get; set; } = () => Clock.UtcNow;

    public long SessionSeconds { get; set; } = 3600;

    public float AnswerSeconds { get; set; }

    /// <summary>How long a client waits for an answer.</summary>
    public float TimeoutSeconds { get; set; } = 5;

    /// <summary>Asked for every call.</summary>
    public Func<Fate> Weather { get; set; } = () => Fate.Works;

    /// <summary>It can merge accounts, which a plain server cannot.</summary>
    public bool MergesAccounts { get; set; } = true;

    /// <summary>The names of all calls that were made, lost ones too.</summary>
    public List<string> Calls { get; } = [];

    public int AccountCount => _accounts.Count;

    public IGameServerClient NewClient() => new MemoryClient(this);

    /// <summary>All that this identity's account holds; null without an account.</summary>
    public IReadOnlyDictionary<string, StorageObject>? ObjectsOf(Identity identity) =>
        Find(identity)?.Objects;

    /// <summary>From now on every session has to be renewed or begun anew.</summary>
    public void ExpireSessions()
    {
        foreach (var ticket in _tickets.Values)
            ticket.Expires = Seconds;
    }

    internal long Seconds => Now().ToUnixSeconds();

    internal GameServerSession LogIn(Identity identity, bool createAccount)
    {
        var account = Find(identity);
        if (account is null && !createAccount)
            throw Refusal(GrpcStatusCode.NotFound, "User account not found.");
        if (account is null)
            _accounts.Add(
                $"user-{++_counter}",
                account = new($"user-{_counter}") { Identities = { identity } }
            );
        // The right address with a wrong password.
        if (!account.Identities.Contains(identity))
            throw Refusal(GrpcStatusCode.Unauthenticated, "Invalid credentials.");
        return Begin(account);
    }

    internal void Link(GameServerSession? session, Identity identity)
    {
        var account = Check(session);
        if (Find(identity) is { } owner && owner != account)
            throw Refusal(GrpcStatusCode.AlreadyExists, $"{identity} is already in use.");
        account.Identities.Add(identity);
    }

    internal IReadOnlyList<StorageObject> Read(
        GameServerSession? session,
        IReadOnlyCollection<string> keys
    )
    {
        var objects = Check(session).Objects;
        return [.. keys.Where(objects.ContainsKey).Select(key => objects[key])];
    }

    internal IReadOnlyList<StorageObjectAck> Write(
        GameServerSession? session,
        IReadOnlyCollection<StorableObject> written
    )
    {
        var objects = Check(session).Objects;
        if (written.Any(one => objects.GetValueOrDefault(one.Key)?.Version != one.Version))
            throw Refusal(
                GrpcStatusCode.InvalidArgument,
                "Storage write rejected - version check failed."
            );
        foreach (var one in written)
            objects[one.Key] = new(one.Key, one.Value, $"v{++_counter}", Now());
        return [.. written.Select(one => new StorageObjectAck(one.Key, objects[one.Key].Version))];
    }

    internal bool MergeAccount(GameServerSession? session, GameServerSession from)
    {
        var (account, other) = (Check(session), Check(from));
        if (!MergesAccounts)
            return false;
        account.Identities.AddRange(other.Identities);
        Delete(other);
        return true;
    }

    internal void DeleteAccount(GameServerSession? session) => Delete(Check(session));

    internal static GameServerException Refusal(GrpcStatusCode status, string why) =>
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
            why
        );

    GameServerSession Begin(Account account)
    {
        var session = new GameServerSession(
            account.UserId,
            $"token-{Guid.NewGuid():N}",
            Seconds + SessionSeconds
        );
        _tickets[session.AuthToken] = new(account) { Expires = session.ExpireTime };
        return session;
    }

    Account Check(GameServerSession? session) =>
        session is not null
        && _tickets.GetValueOrDefault(session.AuthToken) is { } ticket
        && ticket.Expires > Seconds
            ? ticket.Account
            : throw Refusal(GrpcStatusCode.Unauthenticated, "Auth token invalid or expired.");

    void Delete(Account account)
    {
        _accounts.Remove(account.UserId);
        foreach (var (token, _) in _tickets.Where(entry => entry.Value.Account == account))
            _tickets.Remove(token);
    }

    Account? Find(Identity identity) =>
        _accounts.Values.FirstOrDefault(account =>
            account.Identities.Exists(own => IsSame(own, identity))
        );

    static bool IsSame(Identity one, Identity other) =>
        (one.Kind, one.Id) == (other.Kind, other.Id);

    sealed class Account(string userId)
    {
        public string UserId => userId;

        public List<Identity> Identities { get; } = [];

        public Dictionary<string, StorageObject> Objects { get; } = [];
    }

    sealed class Ticket(Account account)
    {
        public Account Account => account;

        public long Expires { get; set; }
    }
}
