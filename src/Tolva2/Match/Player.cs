using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Geometry;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>
/// A character of the classic match. Its parts: how it comes in, how it moves and draws its trail, how it wins land, and how
/// it dies.
/// </summary>
public sealed partial class Player : PlayerBase
{
    public const int LocalPlayerID = 1;

    /// <summary>The player's own character comes in from above, and plays then.</summary>
    public const float SpawnDelay = 0.5f;

    const float BotAngularSpeed = 4;
    const float LocalAngularSpeed = 8;
    const float LevelGrowth = 0.2f;

    /// <summary>With this radius it touches others, however large it looks.</summary>
    const float BodyRadius = 0.4f;

    readonly CachedService<ZoneManager> _zoneManager = new();
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<GameFlowController> _gameFlow = new();
    readonly CachedService<GameplayContainerController> _containers = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<BonusManager> _bonuses = new();
    readonly CachedService<StartingShapesController> _startingShapes = new();

    public event Action<Player>? Started;

    public int OwnerID { get; set; }

    public override int ID => OwnerID;

    public override bool IsLocalPlayer => OwnerID == LocalPlayerID;

    public SpawnPlayerModel SpawnPlayerModel { get; set; } = new();

    /// <summary>Its own land.</summary>
    public Zone? PlayerZone { get; set; }

    /// <summary>What the trail is painted over with.</summary>
    public Colour? TrailColour { get; private set; }

    public PlayerTrail Trail { get; private set; } = null!;

    public Body Body { get; private set; } = null!;

    public override PlayerSpeedModel SpeedModel => _speed;

    public override IEnemyTrain? Train => Get<GameplayTrain>();

    public override int ViscosityEffectId { get; set; } = PlayerSpeedModel.None;

    public string SkinId => SkinModel?.Id ?? "";

    public int Level { get; private set; } = 1;

    /// <summary>How large it looks.</summary>
    public float CurrentScale => _skinScale * (1 + LevelGrowth * (Level - 1));

    /// <summary>A defence is on it.</summary>
    public bool IsInDefence { get; private set; }

    /// <summary>Nobody has more land.</summary>
    public bool IsKing { get; private set; }

    /// <summary>The match stands still.</summary>
    public bool IsHeld => Mode is { IsPaused: true };

    /// <summary>Runs faster and kills whoever touches its trail.</summary>
    public bool IsInFever
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (IsLocalPlayer)
                ChangeSpeedForFever(value);
        }
    }

    IGameModeController? Mode => _gameFlow.TryGet()?.CurrentGameMode;

    PlayerSpeedModel _speed = new(0, 0);
    float _skinScale = 1;

    public void SetInitialLevel(int level) => Level = level;

    public void SetKing(bool isKing) => IsKing = isKing;

    public void ShowShield() => SetShield(true);

    public void HideShield() => SetShield(false);

    /// <summary>Paints the trail over; without a colour it gets its own back.</summary>
    public void ShowTrailColour(Colour? colour) => TrailColour = colour;

    public void Wear(SkinModel? skin) => SkinModel = skin ?? SkinModel;

    /// <summary>Says that it has arrived and plays.</summary>
    public void SetPlayerStarted()
    {
        FinishSpawning();
        LeadCamera();
        Safely.Raise(Started, this, nameof(Started));
    }

    /// <summary>Its land and its trail show that they are deadly.</summary>
    void SetShield(bool isOn)
    {
        IsInDefence = isOn;
        PlayerZone.OrNull()?.ModifyMeshColor(isOn);
    }

    static FollowTarget? MainCamera =>
        ServiceController.TryGet<MainCameraController>()?.FollowTarget;

    void LeadCamera()
    {
        if (IsLocalPlayer && MainCamera is { } follow)
            follow.Target = Object;
    }

    /// <summary>The camera stays where it is.</summary>
    void ReleaseCamera()
    {
        if (IsLocalPlayer && MainCamera is { } follow)
            follow.Target = null;
    }

    public void InitializeSpeed()
    {
        var config = FeatureManager.Configuration.Gameplay.Config;
        _speed = IsAI
            ? new(config.BotBaseSpeed, BotAngularSpeed)
            : new(
                config.PlayerBaseSpeed,
                LocalAngularSpeed,
                UserAcquisitionController.PlayerSpeedMultiplier
            );
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Body = Get<Body>()!;
    }

    /// <summary>What the character is was said between its creation and its first frame.</summary>
    protected override void OnStart()
    {
        InitializeSpeed();
        Circle.Radius = BodyRadius * LevelScale();
        SkinModel = ChooseSkin();
        if (FeatureManager.Configuration.BiggerSkins is { IsEnabled: true, Config: var config })
            _skinScale = config.SkinSizeMultiplier;
        Trail = new(
            this,
            _containers
                .Get()
                .GetContainer(GameplayContainerController.ContainerEnum.Player, OwnerID),
            _playground.Get(),
            _zoneManager.Get()
        );
        if (IsAI)
        {
            SetPlayerStarted();
            return;
        }
        Object.Angle = StartHeading;
        ReleaseCamera();
        MainCamera?.SetInstantly(Position, Object.Angle);
        Call.After(SpawnDelay, SetPlayerStarted, Pace.Unscaled, owner: this);
    }

    protected override void OnDestroyed()
    {
        PlayerZone.OrNull()?.Die();
        _speed.Clear();
        _zoneManager.TryGet()?.DeregisterPlayer(this);
        _containers
            .TryGet()
            ?.DestroyContainer(GameplayContainerController.ContainerEnum.Player, OwnerID);
    }

    /// <summary>Bodies grow with the arena, so that its paths feel equally wide.</summary>
    float LevelScale() =>
        _playground.Get().IsRound
            ? 1
            : MathF.Sqrt(ServiceController.Get<AbstractLevelSizeController>()!.GetScaleFactor());

    SkinModel? ChooseSkin()
    {
        var skins = _skins.Get();
        return IsAI
            ? SpawnPlayerModel.Skin ?? skins.GetRandomSkin(_zoneManager.Get().GetAllSkinIdsInUse())
            : skins.GetCurrentSkin();
    }
}
