using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Match;

/// <summary>A character in the normal mode or in battle royale. This file chooses its speed, size and skin.</summary>
public sealed partial class Player : PlayerBase
{
    public const int LocalPlayerID = 1;

    const float BotAngularSpeed = 4;
    const float LocalAngularSpeed = 8;

    /// <summary>Radius of the character's collider in world units. The visible size does not matter.</summary>
    const float BodyRadius = 0.4f;

    /// <summary>How much stronger the colour of shielded land is. 1 is the normal colour.</summary>
    const float ShieldSaturation = 1.25f;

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

    /// <summary>The land that the character owns.</summary>
    public Zone? PlayerZone { get; set; }

    public override ZoneBase? OwnZone => PlayerZone;

    public string SkinId => SkinModel?.Id ?? "";

    public void ShowShield() => SetShield(true);

    public void HideShield() => SetShield(false);

    /// <summary>Turns the shield of the Defence power-up on or off. It also makes the colour of land and trail stronger.</summary>
    void SetShield(bool isOn)
    {
        IsInDefence = isOn;
        if (PlayerZone.AliveOrNull() is not { } zone)
            return;
        zone.LandView.IsShielded = isOn;
        zone.ModifyMeshColor(
            isOn ? zone.Color.Saturated(ShieldSaturation) : default(Colour?),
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

    /// <summary>
    /// Sets up everything that depends on properties like <see cref="OwnerID"/>. They are set only after OnCreated.
    /// </summary>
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
                .GetContainer(GameplayContainerController.ContainerEnum.Player, OwnerID)
        );
        EnterArena();
        // Updates the leaderboard, which did not know the character's skin before.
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

    /// <summary>Returns the scale of the collider. It grows with the arena, so that narrow places stay equally narrow.</summary>
    float GetBodyScale() =>
        _playground.Get().IsRound
            ? 1
            : MathF.Sqrt(ServiceController.Get<AbstractLevelSizeController>().GetScaleFactor());

    /// <summary>Chooses a hero together with its skin, or only a skin if the match is played without powers.</summary>
    public void ChooseCharacterAndSkin()
    {
        Character = ServiceController.Get<CharactersManager>() is { CanShowPowers: true } all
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
