using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Engagement;
using Tolva2.Journey;
using Tolva2.Missions;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Match;

/// <summary>Runs the classic match: from the call to play until the map has its result.</summary>
[UnusedInGame(
    nameof(OnGameStart),
    nameof(OnGameFinish),
    nameof(OnGameEndScreen),
    Reason = "others hear of the matches of all modes"
)]
public sealed partial class GameplayController : Component, IService, IGameModeController
{
    const float BotSpawnDelay = 1;

    readonly CachedService<ZoneManager> _zoneManager = new();
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<AbstractBotsController> _bots = new();
    readonly CachedService<GameplayContainerController> _containers = new();
    readonly CachedService<CameraZoom> _camera = new();

    readonly GameStatePerformanceMetricsHelper _inMatchMetrics = new(
        PerformanceMetricsType.InGamePerformanceMetrics
    );
    readonly GameStatePerformanceMetricsHelper _outOfMatchMetrics = new(
        PerformanceMetricsType.OutOfGamePerformanceMetrics
    );

    bool _isInitialized;

    public event Action? OnGameStart;
    public event Action? OnGameFinish;
    public event Action? OnGameEndScreen;

    /// <summary>Bots killed by others since the game was started.</summary>
    public static int AccumulatedKills { get; set; }

    public bool IsStarted { get; private set; }

    public bool IsPaused { get; set; }

    public bool IsInGame { get; private set; }

    public bool IsReadyToSpawnBots { get; private set; }

    public bool IsPlayFromWorldMap { get; private set; }

    /// <summary>The player starts this match with more land.</summary>
    public bool TookStartRV { get; private set; }

    public BonusBase? StartingPowerup { get; private set; }

    public int GameCountThisSession { get; private set; }

    public float LastGameStartTime { get; private set; }

    public float MatchDurationInSeconds { get; private set; }

    /// <summary>How long the player was out of a match before this one.</summary>
    public float TimeBetweenGames => _outOfMatchMetrics.Duration;

    public float AccumulatedTimeSinceStarted => _outOfMatchMetrics.AccumulatedTimeSinceStarted;

    /// <summary>
    /// Whoever has to show something before a match answers true, and starts the match later by the call that it is given.
    /// </summary>
    public Func<Action, bool>? TryPostponeMatchStart { get; set; }

    public Player? MainPlayer => _zoneManager.TryGet()?.MainPlayer;

    PlayerBase? IGameModeController.MainPlayer => MainPlayer;

    IReadOnlyList<PlayerBase> IGameModeController.Characters =>
        _zoneManager.TryGet()?.Players ?? [];

    IReadOnlyList<ZoneBase> IGameModeController.Zones => _zones.TryGet()?.GetZones() ?? [];

    public void OnServiceInitialize()
    {
        if (_isInitialized)
            return;
        _zoneManager.Get().ZonesChanged += OnZonesChanged;
        App.Quitting += OnAppQuitting;
        _outOfMatchMetrics.Start();
        _isInitialized = true;
    }

    /// <summary>The scene of the match is there: the player is at home, and bots take their places behind that.</summary>
    public void OnGameModeLoaded()
    {
        if (BotSpawnHelper.PauseBotsAfterGame)
            this.PauseGame();
        if (!IsStarted)
            StartRoutine(GameStart());
        EventBus.FireGameModeLoaded(this);
    }

    /// <summary>Starts a match, if the connection gate allows it.</summary>
    public void Play(bool fromWorldV3 = false, Action? onStartingGame = null)
    {
        // A quick hand is here before the greeting at home, and the next match would take the victory's place.
        if (
            CheckAndShow()
            || TryPostponeMatchStart?.Invoke(() => Play(fromWorldV3, onStartingGame)) is true
        )
            return;
        ZandorHalvex.LogCrashReportingMessage("Play");
        ResetReviveCounts();
        _bots.Get().UpdateValues();
        IsPlayFromWorldMap = fromWorldV3;
        if (fromWorldV3)
            Start();
        else
            ServiceController.Get<FlightModeController>().TryStartGame(Start);

        void Start()
        {
            onStartingGame?.Invoke();
            InternalStartGame();
        }
    }

    /// <summary>
    /// Whether no bots come while the match is paused. Before a match they do, and stand still: whoever came with the player would
    /// appear right beside it.
    /// </summary>
    public bool ShouldPauseBots()
    {
        if (!IsInGame)
            return false;
        if (IsWaitingForRevive)
            return BotSpawnHelper.PauseBotsDuringRevive;
        return ServiceController.TryGet<UIController>()?.CurrentPopup is BreakTimePopupView
            ? BotSpawnHelper.PauseBotsDuringBreaktime
            : BotSpawnHelper.PauseBotsAfterGame;
    }

    public void SetStartRV(bool tookStartRV) => TookStartRV = tookStartRV;

    public void SetStartPowerup(BonusBase powerup) => StartingPowerup = powerup;

    public void ResetStartingPowerup() => StartingPowerup = null;

    protected override void OnUpdate()
    {
        _inMatchMetrics.Update();
        _outOfMatchMetrics.Update();
        if (!_isInitialized || !_playground.Get().IsReady)
            return;
        if (IsReadyToSpawnBots && (!IsPaused || !ShouldPauseBots()))
            _bots.Get().TrySpawnBot();
        if (IsInGame)
            MatchDurationInSeconds += Clock.Delta;
    }

    protected override void OnDestroyed()
    {
        App.Quitting -= OnAppQuitting;
        if (_zoneManager.TryGet() is { } zones)
            zones.ZonesChanged -= OnZonesChanged;
    }

    IEnumerator<Wait> GameStart()
    {
        yield return Wait.NextFrame;
        IsStarted = true;
        var isFirstLaunch = AnalyticsHelper.GetGameCount() == 0;
        if (
            !(
                isFirstLaunch
                    ? BotSpawnHelper.SpawnBotsFirstLaunch
                    : BotSpawnHelper.SpawnBotsPostFirstLaunch
            )
        )
            yield break;
        yield return Wait.Seconds(BotSpawnDelay);
        IsReadyToSpawnBots = true;
    }

    void InternalStartGame()
    {
        if (IsInGame)
            return;
        GameCountThisSession++;
        _containers.Get().Object.IsActive = true;
        IsInGame = true;
        ResetMatchCoins();
        ServiceController.TryGet<MinimapCameraController>()?.Enable();
        _camera.TryGet()?.ResetForMatch();
        MatchDurationInSeconds = 0;
        ServiceController.TryGet<CountryShapesController>()?.OnStartGame();
        ServiceController.TryGet<WorldJourneyAdapter>()?.OnGameStart();
        var missions = ServiceController.TryGet<MissionProgressController>();
        missions?.ClearScope(MissionScopes.Game);
        missions?.RegisterProgress(MissionMetrics.Plays, 1);
        _killer = default;
        ReplaceSkinDuplicates();
        SpawnPlayer();
        this.ResumeGame();
    }

    /// <summary>Nobody looks like the player, who may have changed since the others came.</summary>
    void ReplaceSkinDuplicates()
    {
        var current = ServiceController.Get<SkinController>().GetCurrentSkin();
        foreach (var player in _zoneManager.Get().Players)
            if (player is { IsAI: true, SkinModel: { } skin } && skin.ColourLooksSimilarTo(current))
                player.ChooseCharacterAndSkin();
    }

    void SpawnPlayer()
    {
        _zoneManager
            .Get()
            .SpawnPlayer(new() { SpawnCallback = OnLocalPlayerSpawned }, player =>
            {
                _outOfMatchMetrics.Stop();
                _inMatchMetrics.Start();
                GameplayTrackingHelper.TrackGameStarted(player);
            });
        Safely.Raise(OnGameStart);
        EventBus.FireGameStartedAllModes(GameMode.Default);
        EventBus.FireGameStarted(CharactersManager.SelectedHero);
    }

    void OnLocalPlayerSpawned(Player player)
    {
        LastGameStartTime = Clock.Time;
        _bots.Get().ResetTrackMaxConcurrentBots();
        IsReadyToSpawnBots = true;
        Subscribe(player);
        _camera.TryGet()?.AdaptCamera();
        ServiceController.TryGet<UIController>()?.OpenScreenSync<GameScreenView>();
    }

    void Subscribe(Player player)
    {
        player.KilledOtherPlayer += OnLocalPlayerKills;
        player.PercentUpdated += OnLocalPlayerPaintUpdated;
        player.LoopClosed += OnLocalPlayerLoopClosed;
        player.Dying += OnLocalPlayerDying;
        player.Revive += (_, killer) => OnLocalPlayerRevive(player, killer);
        player.Winning += OnLocalPlayerWinning;
        player.RespawnRequested += () => OnLocalPlayerRespawnRequested(player);
        player.Won += OnLocalPlayerWon;
        player.Lost += OnLocalPlayerLost;
    }

    void OnLocalPlayerLoopClosed(PlayerBase player) => _camera.TryGet()?.AdaptCamera();

    void OnLocalPlayerRespawnRequested(Player former) =>
        _zoneManager
            .Get()
            .SpawnPlayer(new() { SpawnCallback = Subscribe }, player =>
                player.CopyKillsAndSizeFrom(former)
            );
}
