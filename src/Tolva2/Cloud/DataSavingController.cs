using Tolva2.Sdk;

namespace Tolva2.Cloud;

/// <summary>
/// Keeps the progress of players who signed in on a game server too. The game waits for that server only while it starts, and
/// not for long.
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

    /// <summary>The game can start with what this machine has now.</summary>
    public bool IsReady { get; private set; }

    /// <summary>The same, though the server did not answer.</summary>
    public bool IsUnavailable { get; private set; }

    public bool IsLoggedIn => IsEnabled && _accounts.IsLoggedIn;

    /// <summary>Names the account and opens nothing; empty until the server has answered.</summary>
    public string UserId => _server.UserId;

    public string Email => _accounts.Email;

    public ELoginType LoginType { get; set; } = ELoginType.Email;

    /// <summary>Whether players can sign in on this machine in the present way.</summary>
    public bool CanLogIn =>
        IsEnabled
        && NakamaServer.IsServerConfigured(EnvironmentType)
        && _accounts.IsValid(LoginType);

    /// <summary>Testers have a server of their own. A change counts from the next login or start of the game on.</summary>
    public NakamaEnvironmentType EnvironmentType
    {
        get =>
            (NakamaEnvironmentType)
                TolvaStorage.GetInt(EnvironmentKey, (int)NakamaEnvironmentType.Prod);
        set => TolvaStorage.SetInt(EnvironmentKey, (int)value);
    }

    /// <summary>Where its server tells the time, for who is signed in and for all others.</summary>
    public string? TimeServerAddress => NakamaServer.GetTimeServerAddress(EnvironmentType);

    static DataSavingConfig Config => FeatureManager.Configuration.DataSaving.Config;

    /// <summary>Brings what is newer in the account, before anything has read the progress of this machine.</summary>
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
    /// Signs the player in. Where he chooses the account's progress, the game starts anew with it; any other time the account gets the
    /// progress of this machine.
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

    /// <summary>The progress stays on this machine, and in the account.</summary>
    public async Task Logout()
    {
        await _data.HardSaveAllData();
        SignOutThisDevice();
        TrackingHelper.TrackSignOut();
    }

    /// <summary>
    /// Deletes the account and all progress, so that the game begins as if it had never been played. False where the server did not do
    /// it; then nothing is lost.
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

    /// <summary>Newer progress from elsewhere comes in with a new start, which waits until nothing is going on.</summary>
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

    /// <summary>Whatever asks for it within a frame is saved at once, at the end of that frame.</summary>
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

    /// <summary>Never in a match, and not too often, also where a clock was set back.</summary>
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
