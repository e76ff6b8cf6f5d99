using Tolva2.Sdk;

namespace Tolva2.Cloud;

/// <summary>Keeps this device logged in to the game server, with a random id that is stored on the device.</summary>
public sealed class NakamaServer
{
    const string TokenKey = "nakama.token";
    const string DeviceIdKey = "nakama.login_state";
    const float AuthIntervalSeconds = 2;

    /// <summary>Seconds until the next attempt to log in if the server did not answer.</summary>
    const float ReconnectDelaySeconds = 60;

    /// <summary>Shortest time until the next login, even if the clock of the device or server is wrong.</summary>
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

    /// <summary>Raised when the server answers again after it could not be reached.</summary>
    public event Action? Reconnected;

    /// <summary>Raised when the server does not know this device any more, because the account was deleted elsewhere.</summary>
    public event Action? AccountGone;

    /// <summary>Creates the connection to the server. Tests set this to use a server in memory. Otherwise null.</summary>
    internal static Func<IGameServerClient>? ClientFactory { get; set; }

    /// <summary>Whether a session is saved, perhaps from an earlier run of the game. Logging out deletes it.</summary>
    public static bool HasSavedSession => Secrets.Get(TokenKey) != "";

    public static bool IsServerConfigured(NakamaEnvironmentType environment) =>
        ClientFactory is not null || Config.Servers.Exists(server => server.Type == environment);

    /// <summary>Returns the address where the server tells the time, or null if there is no server.</summary>
    public static string? GetTimeServerAddress(NakamaEnvironmentType environment) =>
        Config.IsEnabled && Config.Servers.Find(server => server.Type == environment) is { } server
            ? MakeTimeServerAddress(server)
            : null;

    /// <summary>Connection to the server, or null if <see cref="StartServer"/> was not called.</summary>
    public IGameServerClient? Client { get; private set; }

    public bool IsUserAuthenticated { get; private set; }

    /// <summary>Whether the server created the account for this login. Such an account is deleted if signing in fails.</summary>
    public bool IsNewAccount { get; private set; }

    /// <summary>Id of the account, or empty until the server has answered.</summary>
    public string UserId => Client?.Session?.UserId ?? "";

    /// <summary>Returns whether progress can be uploaded now, given the time of the last upload in seconds since 1970.</summary>
    public Func<long, bool> CanSaveToCloud { get; set; } = _ => true;

    static DataSavingConfig Config => FeatureManager.Configuration.DataSaving.Config;

    /// <summary>Random id with which this device logs in. Keep it secret, because it opens the account.</summary>
    static string DeviceId
    {
        get
        {
            if (Secrets.Get(DeviceIdKey) == "")
                Secrets.Set(DeviceIdKey, $"{Guid.NewGuid()}");
            return Secrets.Get(DeviceIdKey);
        }
    }

    /// <summary>Chooses the server. Call <see cref="AuthenticateAsync"/> to log in.</summary>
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

    /// <summary>Makes another connection to the same server. Returns null if the configuration has no such server.</summary>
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

    /// <summary>Logs this device in, with several attempts in a few seconds. Calls during a login return the same task.</summary>
    /// <param name="createAccount">Whether the server creates an account if it does not know this device.</param>
    public Task<bool> AuthenticateAsync(bool createAccount = false) =>
        _authentication is { IsCompleted: false }
            ? _authentication
            : _authentication = Authenticate(createAccount);

    /// <summary>Logs in again if the error means that the session may have ended.</summary>
    public void HandleException(GameServerException error)
    {
        if (error.Status is GrpcStatusCode.Unauthenticated or GrpcStatusCode.Internal)
            ReAuthenticate();
    }

    /// <summary>Prevents a new account from being deleted if signing in fails, because it may contain progress now.</summary>
    public void MarkAccountInUse() => IsNewAccount = false;

    /// <summary>Deletes an account that nobody uses. If that fails, the account simply remains on the server.</summary>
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

    /// <summary>Switches to the account of this client. This device must already be able to log in to that account.</summary>
    public void SwitchToAccount(IGameServerClient client)
    {
        Client = client;
        BeginSession(client.Session!);
    }

    /// <summary>Lets this device log in to the account of this client, and switches to that account.</summary>
    public async Task LinkDeviceAndSwitchAccount(IGameServerClient client)
    {
        // The device needs a new id, because the old one still belongs to the former account.
        var id = $"{Guid.NewGuid()}";
        await client.Link(new(LoginIdentityKind.Device, id));
        Secrets.Set(DeviceIdKey, id);
        SwitchToAccount(client);
    }

    /// <summary>Ends the session, and deletes it from this computer, so that the next start does not continue it.</summary>
    public void ForgetSession()
    {
        StopServer();
        Secrets.Delete(TokenKey);
    }

    /// <summary>Ends the session, and deletes the id with which this device opens the account.</summary>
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
            Reconnect().Forget("The return to the game server")
        );
        TrackingHelper.TrackAuthenticate(isSuccess: false);
    }

    void ReAuthenticate() => AuthenticateAsync().Forget("The session with the game server");

    async Task Reconnect()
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
