using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Skins;

namespace Tolva2.Match;

/// <summary>A character of the classic match. Its parts: how it comes in, how it wins land, and how it dies.</summary>
public sealed partial class Player : PlayerBase
{
    public const int LocalPlayerID = 1;

    const float BotAngularSpeed = 4;
    const float LocalAngularSpeed = 8;

    /// <summary>With this radius it touches others, however large it looks.</summary>
    const float BodyRadius = 0.4f;

    /// <summary>So much lighter is land that nobody can take.</summary>
    const float ShieldLightness = 0.35f;

    readonly CachedService<ZoneManager> _zoneManager = new();
    readonly CachedService<GameplayZonesManager> _zones = new();
    readonly CachedService<PlaygroundView> _playground = new();
    readonly CachedService<GameplayContainerController> _containers = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<AbstractBotsController> _bots = new();
    readonly CachedService<BonusManager> _bonuses = new();
    readonly CachedService<StartingShapesController> _startingShapes = new();

    public int OwnerID { get; set; }

    public override int ID => OwnerID;

    public override bool IsLocalPlayer => OwnerID == LocalPlayerID;

    public SpawnPlayerModel SpawnPlayerModel { get; set; } = new();

    /// <summary>Its own land.</summary>
    public Zone? PlayerZone { get; set; }

    public override ZoneBase? OwnZone => PlayerZone;

    public string SkinId => SkinModel?.Id ?? "";

    public void ShowShield() => SetShield(true);

    public void HideShield() => SetShield(false);

    /// <summary>Its land and its trail show that they are deadly.</summary>
    void SetShield(bool isOn)
    {
        IsInDefence = isOn;
        if (PlayerZone.AliveOrNull() is not { } zone)
            return;
        zone.LandView.IsShielded = isOn;
        zone.ModifyMeshColor(
            isOn ? zone.Color.Mix(Colour.White, ShieldLightness) : default(Colour?),
            source: this
        );
    }

    public void InitializeSpeed()
    {
        var config = FeatureManager.Configuration.Gameplay.Config;
        SpeedModel = IsAI
            ? new(config.BotBaseSpeed, BotAngularSpeed)
            : new(
                config.PlayerBaseSpeed,
                LocalAngularSpeed,
                UserAcquisitionController.PlayerSpeedMultiplier
            );
    }

    /// <summary>What the character is was said between its creation and its first frame.</summary>
    protected override void OnStart()
    {
        InitializeSpeed();
        BodyCollider.Radius = BodyRadius * GetBodyScale();
        ChooseCharacterAndSkin();
        if (FeatureManager.Configuration.BiggerSkins is { IsEnabled: true, Config: var config })
            SkinScale = config.SkinSizeMultiplier;
        Trail.AddColliderTo(
            _containers
                .Get()
                .GetContainer(GameplayContainerController.ContainerEnum.Player, OwnerID),
            _playground.Get()
        );
        EnterArena();
        // Whoever already tells of the character did not know what it looks like.
        _zoneManager.Get().OnZoneChanged();
    }

    protected override void OnDestroyed()
    {
        PlayerZone.AliveOrNull()?.Die();
        SpeedModel.Clear();
        _zoneManager.TryGet()?.DeregisterPlayer(this);
        _containers
            .TryGet()
            ?.DestroyContainer(GameplayContainerController.ContainerEnum.Player, OwnerID);
    }

    /// <summary>Bodies grow with the arena, so that its paths feel equally wide.</summary>
    float GetBodyScale() =>
        _playground.Get().IsRound
            ? 1
            : MathF.Sqrt(ServiceController.Get<AbstractLevelSizeController>().GetScaleFactor());

    /// <summary>With powers it is a character, without them only a skin.</summary>
    public void ChooseCharacterAndSkin()
    {
        Character = ServiceController.TryGet<CharactersManager>() is { CanShowPowers: true } all
            ? ChooseCharacter(all)
            : null;
        SkinModel = Character?.Skin ?? ChooseSkin();
        RaiseCharacterChosen();
    }

    ICharacterModel? ChooseCharacter(CharactersManager characters) =>
        IsAI
            ? characters.GetRandomBotCharacter(
                _zoneManager.Get().GetAllSkinsInUse(),
                _bots.Get().MaxBotsCount
            )
            : characters.GetSelectedCharacter();

    SkinModel? ChooseSkin() =>
        IsAI
            ? SpawnPlayerModel.Skin
                ?? _skins.Get().GetRandomSkin(_zoneManager.Get().GetAllSkinsInUse())
            : _skins.Get().GetCurrentSkin();
}
