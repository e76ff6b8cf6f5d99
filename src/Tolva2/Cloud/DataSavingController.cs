using Tolva2.Sdk;

namespace Tolva2.Cloud;

/// <summary>
/// Also saves the progress of signed-in players on a game server. The game waits for that server only while it starts, and only
/// for a few seconds.
/// </summary>
public sealed class DataSavingController : IHomeScreenInterrupter, IDisposable
{
    const string CurrencyKeyPrefix = "Currency.";
    const string EnvironmentKey = "Environment";

    readonly NakamaServer _server = new();
    readonly DataManager _data;
    readonly NakamaAccountManager _accounts;

    CancellationTokenSource? _autoSaveCancellation;
    bool _isSaveScheduled;
    bool _isInMatch;
    bool _isReloadPending;

    public DataSavingController()
    {
        _data = new(_server);
        _accounts = new(_server, _data);
        _server.CanSaveToCloud = CanSaveToCloud;
        _server.Reconnected += () =>
            _data.LoadAll(isGameStarting: false).Forget("The return to the account");
        _server.AccountGone += SignOutThisDevice;
    }

    public bool IsEnabled => FeatureManager.Configuration.DataSaving.IsEnabled;

    /// <summary>Whether the game can start, because the server has answered or the player is not signed in.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Whether the server did not answer. The game then starts with the progress on this computer.</summary>
    public bool IsUnavailable { get; private set; }

    public bool IsLoggedIn => IsEnabled && _accounts.IsLoggedIn;

    /// <summary>Id of the account, or empty until the server has answered. It is not secret: nobody can log in with it.</summary>
    public string UserId => _server.UserId;

    public string Email => _accounts.Email;

    public ELoginType LoginType { get; set; } = ELoginType.Email;

    /// <summary>Whether players can sign in on this computer with the current <see cref="LoginType"/>.</summary>
    public bool CanLogIn =>
        IsEnabled
        && NakamaServer.IsServerConfigured(EnvironmentType)
        && _accounts.IsValid(LoginType);

    /// <summary>Which game server to use. Testers have their own. A change applies at the next login or start.</summary>
    public NakamaEnvironmentType EnvironmentType
    {
        get =>
            (NakamaEnvironmentType)
                TolvaStorage.GetInt(EnvironmentKey, (int)NakamaEnvironmentType.Prod);
        set => TolvaStorage.SetInt(EnvironmentKey, (int)value);
    }

    /// <summary>Address where the game server tells the time, or null if there is none. It needs no login.</summary>
    public string? TimeServerAddress => NakamaServer.GetTimeServerAddress(EnvironmentType);

    static DataSavingConfig Config => FeatureManager.Configuration.DataSaving.Config;

    /// <summary>
    /// Connects to the account if the player is signed in, and applies newer progress from it. Must be called before any code
    /// reads the progress.
    /// </summary>
    public void Initialize()
    {
        if (Config.IsEnabled && _accounts.IsLoggedIn)
            ResumeSession().Forget("The start of the cloud save");
        else
        {
            DataManager.MarkAllDataChanged();
            IsReady = true;
        }
    }

    public void SetEmailCredentials(string email, string password) =>
        _accounts.SetEmailCredentials(email, password);

    /// <summary>
    /// Signs the player in. If the player chooses the account's progress, the game reloads with it. Otherwise, the progress on
    /// this computer is uploaded.
    /// </summary>
    public async Task<LinkResult> LoginAsync(MergeConflictDelegate onMergeConflict)
    {
        _server.StartServer(EnvironmentType);
        var result = await _server.AuthenticateAsync(createAccount: true)
            ? await _accounts.LogInAsync(LoginType, onMergeConflict)
            : LinkResult.Fail;
        if (result != LinkResult.Success)
            _server.ForgetSession();
        else if (_data.IsWatchingLocalChanges)
        {
            TrackingHelper.TrackLogin();
            StartAutoSave();
            await _data.HardSaveAllData();
        }
        else
            EventBus.FireGameReloadRequested();
        return result;
    }

    /// <summary>Signs the player out. The progress remains on this computer and in the account.</summary>
    public async Task Logout()
    {
        await _data.HardSaveAllData();
        SignOutThisDevice();
        TrackingHelper.TrackSignOut();
    }

    /// <summary>
    /// Deletes the account and all progress, so that the game starts from the beginning. If the server does not delete the
    /// account, returns false and keeps the progress.
    /// </summary>
    public async Task<bool> DeleteAccount()
    {
        if (!await _accounts.DeleteAccount())
            return false;
        SignOutThisDevice();
        TrackingHelper.TrackDeleteAccount();
        TolvaStorage.DeleteStorage();
        TolvaStorage.Save();
        EventBus.FireGameReloadRequested();
        return true;
    }

    /// <summary>Reloads the game if the account has newer progress. Called on the home screen, never in a match.</summary>
    public bool CheckAndShow()
    {
        if (!_isReloadPending)
            return false;
        _isReloadPending = false;
        EventBus.FireGameReloadRequested();
        return true;
    }

    public void Dispose()
    {
        StopAutoSave();
        _data.CleanSystem();
        _server.StopServer();
    }

    async Task ResumeSession()
    {
        _server.StartServer(EnvironmentType);
        var isAuthenticated = await _server.AuthenticateAsync();
        if (_accounts.IsLoggedIn)
        {
            await _data.LoadAll(isGameStarting: true);
            StartAutoSave();
        }
        (IsReady, IsUnavailable) = (isAuthenticated, !isAuthenticated);
    }

    void StartAutoSave()
    {
        StopAutoSave();
        _data.GameReloadNeeded += OnGameReloadNeeded;
        EventBus.GameModeLoaded += OnGameModeLoaded;
        EventBus.GameStartedAllModes += OnGameStarted;
        EventBus.GameFinishedAllModes += OnGameFinished;
        TolvaStorage.OnKeySaved += OnKeySaved;
        App.Quitting += OnQuitting;
        App.FocusChanged += OnFocusChanged;
        _autoSaveCancellation = new();
        SaveDataPeriodically(_autoSaveCancellation.Token).Forget("The periodic cloud save");
    }

    void StopAutoSave()
    {
        _autoSaveCancellation?.Cancel();
        _autoSaveCancellation = null;
        _data.GameReloadNeeded -= OnGameReloadNeeded;
        EventBus.GameModeLoaded -= OnGameModeLoaded;
        EventBus.GameStartedAllModes -= OnGameStarted;
        EventBus.GameFinishedAllModes -= OnGameFinished;
        TolvaStorage.OnKeySaved -= OnKeySaved;
        App.Quitting -= OnQuitting;
        App.FocusChanged -= OnFocusChanged;
    }

    async Task SaveDataPeriodically(CancellationToken cancellation)
    {
        while (
            Config.PeriodicSaveCooldownSeconds > 0
            && await Wait.Seconds(Config.PeriodicSaveCooldownSeconds).WithCancellation(cancellation)
        )
            SaveData();
    }

    /// <summary>Uploads changed progress at the end of the frame, so that several changes are uploaded together.</summary>
    void SaveData()
    {
        if (_isSaveScheduled)
            return;
        _isSaveScheduled = true;
        SaveDataAtEndOfFrame().Forget("The cloud save");
    }

    async Task SaveDataAtEndOfFrame()
    {
        await Wait.EndOfFrame;
        _isSaveScheduled = false;
        await _data.SavePendingData();
    }

    /// <summary>Whether progress can be uploaded now: not during a match, and not too soon after the last upload.</summary>
    bool CanSaveToCloud(long lastCloudWriteTimestamp) =>
        !_isInMatch
        && Math.Abs(TrustedTime.Timestamp - lastCloudWriteTimestamp)
            >= Config.WriteToCloudCooldownSeconds;

    void SignOutThisDevice()
    {
        StopAutoSave();
        _accounts.LogOut();
    }

    void OnGameReloadNeeded()
    {
        _isReloadPending = true;
        EventBus.FireHomeScreenInterruptionPending();
    }

    void OnGameModeLoaded(object mode) => _isInMatch = false;

    void OnGameStarted(GameMode mode)
    {
        _isInMatch = true;
        SaveData();
    }

    void OnGameFinished(GameMode mode)
    {
        _isInMatch = false;
        SaveData();
    }

    void OnKeySaved(string key)
    {
        if (key.StartsWith(CurrencyKeyPrefix, StringComparison.Ordinal))
            SaveData();
    }

    void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus)
            return;
        _data.DownloadChangesBeforeNextSave();
        SaveData();
    }

    void OnQuitting() => App.DelayExitUntil(_data.HardSaveAllData());
}
