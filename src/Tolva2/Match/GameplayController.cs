using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Engagement;
using Tolva2.Journey;
using Tolva2.Missions;
using Tolva2.Powers;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Match;

/// <summary>Runs matches in the normal mode, from the press on Play until the world map has the result.</summary>
[UnusedInGame(
    nameof(OnGameStart),
    nameof(OnGameFinish),
    nameof(OnGameEndScreen),
    Reason = "other code uses EventBus, which has such events for all game modes"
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

    /// <summary>How many bots were killed by other characters since the game was launched.</summary>
    public static int AccumulatedKills { get; set; }

    public bool IsStarted { get; private set; }

    public bool IsPaused { get; set; }

    public bool IsInGame { get; private set; }

    public bool IsReadyToSpawnBots { get; private set; }

    public bool IsPlayFromWorldMap { get; private set; }

    /// <summary>Whether the player starts with more land, in return for waiting a few seconds.</summary>
    public bool TookStartRV { get; private set; }

    public BonusBase? StartingPowerup { get; private set; }

    public int GameCountThisSession { get; private set; }

    public float LastGameStartTime { get; private set; }

    public float MatchDurationInSeconds { get; private set; }

    /// <summary>Seconds that the player spent outside of matches before this one.</summary>
    public float TimeBetweenGames => _outOfMatchMetrics.Duration;

    public float AccumulatedTimeSinceStarted => _outOfMatchMetrics.AccumulatedTimeSinceStarted;

    public Player? MainPlayer => _zoneManager.Get().MainPlayer;

    PlayerBase? IGameModeController.MainPlayer => MainPlayer;

    IReadOnlyList<PlayerBase> IGameModeController.Characters => _zoneManager.Get().Players;

    IReadOnlyList<ZoneBase> IGameModeController.Zones => _zones.Get().GetZones();

    public void OnServiceInitialize()
    {
        if (_isInitialized)
            return;
        _zoneManager.Get().ZonesChanged += OnZonesChanged;
        App.Quitting += OnAppQuitting;
        _outOfMatchMetrics.Start();
        _isInitialized = true;
    }

    /// <summary>Called when the arena is loaded. While the player is on the home screen, bots already enter the arena.</summary>
    public void OnGameModeLoaded()
    {
        if (BotSpawnHelper.PauseBotsAfterGame)
            this.PauseGame();
        if (!IsStarted)
            StartRoutine(GameStart());
        EventBus.FireGameModeLoaded(this);
    }

    /// <summary>Starts a match. Shows a message instead if the game needs a network connection and there is none.</summary>
    /// <param name="fromWorldV3">Whether the match starts from the world map. The network connection is then not checked.</param>
    /// <param name="onStartingGame">Called right before the match starts.</param>
    public void Play(bool fromWorldV3 = false, Action? onStartingGame = null)
    {
        // The player may press Play before the home screen has ended a match that was won. A new victory would overwrite that
        // one.
        if (
            CheckAndShow()
            || CharacterPowersTutorialScreenView.TryOpen(() => Play(fromWorldV3, onStartingGame))
        )
            return;
        ZandorHalvex.LogCrashReportingMessage("Play");
        _reviveCosts.Clear();
        IsWaitingForRevive = false;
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
    /// Whether no bots may spawn while the match is paused. Before a match this is false: bots fill the arena early, so that they
    /// do not appear right beside the player later.
    /// </summary>
    public bool ShouldPauseBots()
    {
        if (!IsInGame)
            return false;
        if (IsWaitingForRevive)
            return BotSpawnHelper.PauseBotsDuringRevive;
        return ServiceController.Get<UIController>().CurrentPopup is BreakTimePopupView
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
        ServiceController.Get<MinimapCameraController>().Enable();
        _camera.Get().ResetForMatch();
        MatchDurationInSeconds = 0;
        ServiceController.Get<CountryShapesController>().OnStartGame();
        ServiceController.Get<WorldJourneyAdapter>().OnGameStart();
        var missions = ServiceController.Get<MissionProgressController>();
        missions.ClearScope(MissionScopes.Game);
        missions.RegisterProgress(MissionMetrics.Plays, 1);
        _killer = default;
        ReplaceSkinDuplicates();
        SpawnPlayer();
        this.ResumeGame();
    }

    /// <summary>Gives new skins to bots that look like the player, who may have changed their skin since the bots came.</summary>
    void ReplaceSkinDuplicates()
    {
        var current = ServiceController.Get<SkinController>().GetCurrentSkin();
        foreach (var player in _zoneManager.Get().Players)
            if (player is { IsAI: true, SkinModel: { } skin } && skin.ColourLooksSimilarTo(current))
                player.ChooseCharacterAndSkin();
    }

    void SpawnPlayer()
    {
        _zoneManager.Get().SpawnPlayer(new() { SpawnCallback = OnLocalPlayerSpawned });
        Safely.Raise(OnGameStart);
        EventBus.FireGameStartedAllModes(GameMode.Default);
        EventBus.FireGameStarted(CharactersManager.SelectedHero);
    }

    void OnLocalPlayerSpawned(Player player)
    {
        _outOfMatchMetrics.Stop();
        _inMatchMetrics.Start();
        GameplayTrackingHelper.TrackGameStarted(player);
        LastGameStartTime = Clock.Time;
        _bots.Get().ResetTrackMaxConcurrentBots();
        IsReadyToSpawnBots = true;
        Subscribe(player);
        _camera.Get().AdaptCamera();
        ServiceController.Get<UIController>().OpenScreenSync<GameScreenView>();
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

    void OnLocalPlayerLoopClosed(PlayerBase player) => _camera.Get().AdaptCamera();

    void OnLocalPlayerRespawnRequested(Player former) =>
        _zoneManager
            .Get()
            .SpawnPlayer(
                new()
                {
                    SpawnCallback = player =>
                    {
                        player.CopyKillsAndSizeFrom(former);
                        Subscribe(player);
                    },
                }
            );
}
