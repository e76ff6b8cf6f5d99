using Tolva2.Audio;
using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.BattleRoyale;

/// <summary>Runs a battle royale: lava closes in on 50 characters, and the last one alive wins.</summary>
public sealed partial class BattleRoyaleController
    : Component,
        IService,
        IGameModeController,
        IDebuggable
{
    const string MatchType = "battle_royale";
    const string Ambience = "TR_Lava_Ambient";

    /// <summary>Volume of the lava, by the player's distance from the safe area's centre. 1 is the lava's outer edge.</summary>
    static readonly Curve LavaVolume = new((0, 0.05f), (0.5f, 0.2f), (0.85f, 0.9f), (1, 1));

    readonly CachedService<ZoneManager> _characters = new();
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly CachedService<PlaygroundView> _playground = new();

    /// <summary>Texts that do not appear in this mode, because neither land nor coins count.</summary>
    static readonly GameplayFlyingTextType[] HiddenTextTypes =
    [
        GameplayFlyingTextType.PercentageGain,
        GameplayFlyingTextType.Coins,
        GameplayFlyingTextType.Gems,
        GameplayFlyingTextType.SubtleCoins,
        GameplayFlyingTextType.SubtleGems,
    ];

    readonly Dictionary<Player, BattleRoyaleHealthModel> _healthOfLivingPlayers = [];

    BattleRoyaleScreenView? _screen;
    MinimapSafeZone? _safeCircle;
    bool _isLavaAnnounced;

    public DangerZone DangerZone { get; } = new();

    public bool IsInGame => true;

    /// <summary>Whether the player's character has entered the arena. The time of the match starts then.</summary>
    public bool IsStarted => MainPlayer is { IsStarted: true } || MatchDurationInSeconds > 0;

    public bool IsPaused { get; set; }

    public PlayerBase? MainPlayer => _characters.Get().MainPlayer;

    public IReadOnlyList<PlayerBase> Characters => _characters.Get().Players;

    public IReadOnlyList<ZoneBase> Zones => _zones.Get().GetZones();

    public float MatchDurationInSeconds { get; private set; }

    static BattleRoyaleConfig Config => FeatureManager.Configuration.BattleRoyale.Config;

    static AudioManager Audio => ServiceController.Get<AudioManager>();

    public void OnServiceInitialize()
    {
        _playground.Get().GenerateRoundArena(Config.ArenaRadius, Grounds.Lava);
        new SceneObject("Lava", Object).Add(new LavaView());
        _characters.Get().PlayerSpawn += OnPlayerSpawned;
        ServiceController.Get<SpawnManager>().IsSpawnPositionAllowed = place =>
            !DangerZone.Contains(place);
        _screen = ServiceController.Get<UIController>().OpenScreenSync<BattleRoyaleScreenView>();
        TrackingHelper.TrackStartCustomMatch(MatchType);
        ServiceController.Get<TolvaDebugger>().Add(this, "Battle Royale");
    }

    public void OnGameModeLoaded()
    {
        ServiceController.Get<MissionProgressController>().ClearScope(MissionScopes.Game);
        ServiceController.Get<CameraZoom>().ResetForMatch();
        EventBus.FireGameModeLoaded(this);
        var start = new SpawnPlayerModel
        {
            UseSpawnDelay = false,
            UseSpawnChance = false,
            StartZoneSizeMultiplier = Config.StartSizeMultiplier,
        };
        _characters.Get().SpawnPlayer(start);
        foreach (var skin in PickBotSkins())
            _characters.Get().SpawnPlayer(start with { IsBot = true, Skin = skin });
        EventBus.FireGameStartedAllModes(GameMode.BattleRoyale);
        ServiceController.Get<FlyingTextController>().IgnoreTypes.UnionWith(HiddenTextTypes);
        Audio.PlayLavaAmbient();
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.LabelField("Crown Count", () => $"{BattleRoyaleDataModel.Instance.PlayerCrownCount}");
        group.NumberField("Add Crowns", 1, AddCrowns);
        group.ButtonField("Win", KillAllBots);
        group.ButtonField("Clear Data", BattleRoyaleDataModel.ClearAllData);
    }

    protected override void OnUpdate()
    {
        if (!IsStarted || IsPaused)
            return;
        MatchDurationInSeconds += Clock.Delta;
        // After a victory, the lava stops.
        if (!_hasWon)
            DangerZone.Update(MatchDurationInSeconds);
        UpdateHudAndSafeCircle();
        UpdateLavaSoundVolume();
        UpdateLavaDamage();
    }

    protected override void OnDestroyed()
    {
        Feedback.Stop(Ambience);
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
        if (_characters.TryGet() is { } characters)
            characters.PlayerSpawn -= OnPlayerSpawned;
    }

    void UpdateHudAndSafeCircle()
    {
        if (_screen is null || _isFinished)
            return;
        _screen.ShowLavaCountdown(Config.DangerShrinkDelaySeconds - MatchDurationInSeconds);
        _screen.ShowPlayerCount(_healthOfLivingPlayers.Count);
        if (DangerZone.Progress == 0)
            return;
        _safeCircle!.Centre = DangerZone.SafeCentre;
        _safeCircle.Radius = DangerZone.SafeRadius;
        if (_isLavaAnnounced)
            return;
        _isLavaAnnounced = true;
        _screen.ShowAnnouncement();
    }

    void UpdateLavaSoundVolume()
    {
        if (MainPlayer is not { } player)
            return;
        var distance = Vector2.Distance(player.Position.XY(), DangerZone.SafeCentre);
        Audio.SetLavaVolume(LavaVolume.Evaluate(distance / DangerZone.OuterRadius));
    }

    void UpdateLavaDamage()
    {
        var players = _characters.Get().Players;
        for (var i = players.Count - 1; i >= 0; i--)
        {
            var player = players[i];
            if (player.IsDead || !_healthOfLivingPlayers.TryGetValue(player, out var health))
                continue;
            player.Position = DangerZone
                .ClampToOuterRadius(player.Position.XY())
                .WithZ(player.Position.Z);
            var isAlive = health.Update(DangerZone.Contains(player.Position.XY()), Clock.Delta);
            if (!isAlive && !player.IsInvincible)
                KillInLava(player);
        }
    }

    void OnPlayerSpawned(Player player)
    {
        player.Died += OnPlayerDied;
        player.KilledOtherPlayer += _ => _screen?.UpdateKillLeaderboard(_characters.Get().Players);
        var health = _healthOfLivingPlayers[player] = new();
        if (!player.IsLocalPlayer)
            return;
        DangerZone.PickFinalSafeCentre(player.Position.XY());
        ServiceController.Get<CameraZoom>().AdaptCamera();
        player.Object.Add(new BattleRoyaleHealthBarView { Player = player, HealthModel = health });
        _safeCircle = player.Object.Add(new MinimapSafeZone { BorderColour = LavaView.Lava });
    }

    /// <summary>Returns skins for all bots, with few duplicates. Leaves out epic skins and the player's.</summary>
    static IEnumerable<SkinModel> PickBotSkins()
    {
        var skins = ServiceController.Get<SkinController>();
        var own = skins.GetCurrentSkin();
        var free = skins
            .AllSkinsIncludingNonPurchasable.Where(skin =>
                skin != own && skin.IsUsableByOpponents && skin.Category != SkinShopCategories.Epic
            )
            .ToList();
        Dice.Game.Shuffle(free);
        return Enumerable.Range(0, Config.BotCount).Select(i => free[i % free.Count]);
    }

    static void AddCrowns(int count)
    {
        for (var i = 0; i < count; i++)
            BattleRoyaleDataModel.Instance.IncrementPlayerCrownCount();
    }

    void KillAllBots()
    {
        foreach (var player in _characters.Get().Players.ToArray())
            if (player is { IsDead: false, IsLocalPlayer: false })
                player.Die(countKill: false);
    }
}
