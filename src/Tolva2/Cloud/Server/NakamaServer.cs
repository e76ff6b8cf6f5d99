using Tolva2.Sdk;

namespace Tolva2.Cloud;

/// <summary>The session with the game server: the id of this device opens it, and opens it again before it would end.</summary>
public sealed class NakamaServer
{
    const string TokenKey = "nakama.token";
    const string DeviceIdKey = "nakama.login_state";
    const float AuthIntervalSeconds = 2;

    /// <summary>Until a server that did not answer is asked again.</summary>
    const float ReconnectDelaySeconds = 60;

    /// <summary>Whatever the clocks of server and device say.</summary>
    const float MinSessionSeconds = 30;

    NakamaEnvironmentType _environment;
    Task<bool>? _authentication;
    DelayedCall? _nextAuthentication;

    enum LoginResponse
    {
        None,
        Success,
        UnknownDevice,
    }

    /// <summary>A server that did not answer for a while does so again.</summary>
    public event Action? Reconnected;

    /// <summary>The server no longer knows this device: its account was deleted elsewhere.</summary>
    public event Action? AccountGone;

    /// <summary>How a line to the server begins; trials put their own server here.</summary>
    internal static Func<IGameServerClient>? ClientFactory { get; set; }

    /// <summary>An earlier start of the game left a session to go on with.</summary>
    public static bool HasSavedSession => Secrets.Get(TokenKey) != "";

    /// <summary>There is a server to sign in to.</summary>
    public static bool IsServerConfigured(NakamaEnvironmentType environment) =>
        ClientFactory is not null || Config.Servers.Exists(server => server.Type == environment);

    /// <summary>Where the server tells the time; nowhere without accounts.</summary>
    public static string? GetTimeServerAddress(NakamaEnvironmentType environment) =>
        Config.IsEnabled && Config.Servers.Find(server => server.Type == environment) is { } server
            ? MakeTimeServerAddress(server)
            : null;

    /// <summary>Null while no session was started.</summary>
    public IGameServerClient? Client { get; private set; }

    public bool IsUserAuthenticated { get; private set; }

    /// <summary>The server made the account for this login, and nobody else can be in it yet.</summary>
    public bool IsNewAccount { get; private set; }

    /// <summary>Empty until the server has answered.</summary>
    public string UserId => Client?.Session?.UserId ?? "";

    /// <summary>A normal upload may go now, by the time of the last one.</summary>
    public Func<long, bool> CanSaveToCloud { get; set; } = _ => true;

    static DataSavingConfig Config => FeatureManager.Configuration.DataSaving.Config;

    /// <summary>Opens the account, so it is shown nowhere.</summary>
    static string DeviceId
    {
        get
        {
            if (Secrets.Get(DeviceIdKey) == "")
                Secrets.Set(DeviceIdKey, $"{Guid.NewGuid()}");
            return Secrets.Get(DeviceIdKey);
        }
    }

    /// <summary>Chooses the server. The session begins with <see cref="AuthenticateAsync"/>.</summary>
    public void StartServer(NakamaEnvironmentType environment)
    {
        StopServer();
        _environment = environment;
        Client = NewClient();
    }

    public void StopServer()
    {
        _nextAuthentication?.Cancel();
        (Client, _authentication) = (null, null);
        IsUserAuthenticated = IsNewAccount = false;
    }

    /// <summary>Another line to the same server; null where the configuration names none.</summary>
    public IGameServerClient? NewClient()
    {
        if (ClientFactory is not null)
            return ClientFactory();
        if (Config.Servers.Find(server => server.Type == _environment) is { } server)
        {
            TrustedTime.ServerEndpoint = MakeTimeServerAddress(server);
            return new NakamaGameServerClient(server, Config.AuthTimeoutSeconds);
        }
        Log.Error($"The configuration names no game server of the type {_environment}");
        return null;
    }

    /// <summary>
    /// Logs this device in, and tries for a few seconds where that fails. Whoever asks meanwhile waits for the same answer.
    /// </summary>
    /// <param name="createAccount">Where the server does not know the device yet.</param>
    public Task<bool> AuthenticateAsync(bool createAccount = false) =>
        _authentication is { IsCompleted: false }
            ? _authentication
            : _authentication = Authenticate(createAccount);

    /// <summary>Begins a new session where the server says that this one is over.</summary>
    public void HandleException(GameServerException error)
    {
        if (error.Status is GrpcStatusCode.Unauthenticated or GrpcStatusCode.Internal)
            ReAuthenticate();
    }

    /// <summary>From now on somebody else may be in the account, so it is not taken back when a login fails.</summary>
    public void MarkAccountInUse() => IsNewAccount = false;

    /// <summary>Takes back an account that nobody needs.</summary>
    public static async Task DeleteUnusedAccount(IGameServerClient client)
    {
        try
        {
            await client.DeleteAccount();
        }
        catch (Exception e)
        {
            Log.Info($"An empty account stays with the game server: {e.Message}");
        }
    }

    /// <summary>Goes on in the account behind this line, which already opens for this device.</summary>
    public void SwitchToAccount(IGameServerClient client)
    {
        Client = client;
        BeginSession(client.Session!);
    }

    /// <summary>Lets the account behind this line open for this device, and goes on there.</summary>
    public async Task LinkDeviceAndSwitchAccount(IGameServerClient client)
    {
        // The former id still belongs to the former account.
        var id = $"{Guid.NewGuid()}";
        await client.Link(new(LoginIdentityKind.Device, id));
        Secrets.Set(DeviceIdKey, id);
        SwitchToAccount(client);
    }

    /// <summary>Ends the session; the next start of the game does not go on with it.</summary>
    public void ForgetSession()
    {
        StopServer();
        Secrets.Delete(TokenKey);
    }

    /// <summary>Forgets how this device opens the account, too.</summary>
    public void ClearUserData()
    {
        ForgetSession();
        Secrets.Delete(DeviceIdKey);
    }

    static string MakeTimeServerAddress(GameServerAddress server) =>
        $"{server.Address.TrimEnd('/')}/v2/server_time";

    async Task<bool> Authenticate(bool createAccount)
    {
        _nextAuthentication?.Cancel();
        IsUserAuthenticated = false;
        var client = Client;
        var end = Clock.RealTime + Config.AuthTimeoutSeconds;
        while (client is not null && client == Client && Clock.RealTime < end)
        {
            var answer = await LogIn(client, createAccount: IsNewAccount)
                .WaitWithTimeout(TimeSpan.FromSeconds(end - Clock.RealTime));
            if (client != Client)
                return false;
            if (answer == LoginResponse.Success)
            {
                BeginSession(client.Session!);
                return true;
            }
            if (answer == LoginResponse.None)
                await Wait.Seconds(
                    Math.Min(AuthIntervalSeconds, (float)(end - Clock.RealTime)),
                    TimeSource.Unscaled
                );
            else if (createAccount)
                IsNewAccount = true;
            else
            {
                Safely.Raise(AccountGone);
                return false;
            }
        }
        if (client is not null && client == Client)
            ScheduleReconnect();
        return false;
    }

    static async Task<LoginResponse> LogIn(IGameServerClient client, bool createAccount)
    {
        try
        {
            await client.LogIn(new(LoginIdentityKind.Device, DeviceId), createAccount);
            return LoginResponse.Success;
        }
        catch (GameServerException e) when (e.Status == GrpcStatusCode.NotFound)
        {
            return LoginResponse.UnknownDevice;
        }
        catch (Exception e)
        {
            Log.Info($"No session with the game server: {e.Message}");
            return LoginResponse.None;
        }
    }

    void BeginSession(GameServerSession session)
    {
        Secrets.Set(TokenKey, session.AuthToken);
        IsUserAuthenticated = true;
        var seconds = Math.Max(session.ExpireTime - TrustedTime.Timestamp, MinSessionSeconds);
        ScheduleAuthentication(seconds, ReAuthenticate);
        TrackingHelper.TrackAuthenticate(isSuccess: true);
    }

    void ScheduleReconnect()
    {
        ScheduleAuthentication(ReconnectDelaySeconds, () =>
            Return().Forget("The return to the game server")
        );
        TrackingHelper.TrackAuthenticate(isSuccess: false);
    }

    void ReAuthenticate() => AuthenticateAsync().Forget("The session with the game server");

    async Task Return()
    {
        if (await AuthenticateAsync())
            Safely.Raise(Reconnected);
    }

    void ScheduleAuthentication(float delaySeconds, Action authenticate)
    {
        _nextAuthentication?.Cancel();
        _nextAuthentication = DelayedCall.After(delaySeconds, authenticate, TimeSource.Unscaled);
    }
}
