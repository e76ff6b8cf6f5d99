using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>
/// A character of a team match. It draws into the land of its team, and only the other team can harm it. Its parts: how it
/// wins land, and how it dies.
/// </summary>
public sealed partial class TeamBattlePlayer : PlayerBase
{
    const int LocalID = 1;
    const int BotID = 2;
    const float Speed = 10;
    const float LocalAngularSpeed = 8;
    const float BotAngularSpeed = 4;
    const float BodyRadius = 0.4f;

    readonly CachedService<TeamBattleGameplay> _match = new();
    readonly CachedService<TeamBattleZoneManager> _characters = new();
    readonly CachedService<TeamBattleZonesManager> _zones = new();
    readonly CachedService<PlaygroundView> _playground = new();

    public Team Team { get; set; }

    public TeamColor TeamColor { get; set; }

    /// <summary>The land into which it draws.</summary>
    public TeamBattleZone? PlayerZone { get; set; }

    public override ZoneBase? OwnZone => PlayerZone.AliveOrNull();

    /// <summary>The same for all bots, so that it tells nobody apart but the player.</summary>
    public override int ID => IsAI ? BotID : LocalID;

    public override bool IsLocalPlayer => !IsAI;

    public override Colour LandColour => TeamColor.GetColour();

    public override Colour NameColour => LandColour.Lighter(0.4f);

    /// <summary>A red skin may run for the blue team.</summary>
    public override Colour? TeamDiscColour => LandColour;

    public override LandPattern LandPattern => TeamColor.GetLandPattern();

    protected override Colour DefaultTrailColour => LandColour;

    protected override void OnStart()
    {
        SpeedModel = new(Speed, IsAI ? BotAngularSpeed : LocalAngularSpeed);
        BodyCollider.Radius = BodyRadius;
        SkinModel = ChooseSkin();
        if (FeatureManager.Configuration.BiggerSkins is { IsEnabled: true, Config: var config })
            SkinScale = config.SkinSizeMultiplier;
        _trailHolder = new("Team Trail");
        Trail.AddColliderTo(_trailHolder, _playground.Get());
        EnterArena();
    }

    protected override void OnDestroyed()
    {
        SpeedModel.Clear();
        _trailHolder?.Destroy();
    }

    /// <summary>Powers rest in a team match; their characters play all the same.</summary>
    SkinModel? ChooseSkin()
    {
        var skins = ServiceController.Get<SkinController>();
        var worn = _characters.Get().GetAllSkinsInUse();
        if (ServiceController.TryGet<CharactersManager>() is not { CanShowPowers: true } all)
            return IsAI ? skins.GetRandomSkin(worn) : skins.GetCurrentSkin();
        return IsAI
            ? all.GetRandomBotCharacter(worn, _characters.Get().TotalPlayersCount)?.Skin
                ?? skins.GetRandomSkin(worn)
            : all.GetSelectedCharacter().Skin;
    }
}
