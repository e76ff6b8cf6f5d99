using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Scenery;
using Tolva2.Skins;

namespace Tolva2.TeamBattle;

/// <summary>A character in a team battle. It wins land for its team. Only opponents and its own trail can kill it.</summary>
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

    public Team Team { get; set; }

    public TeamColor TeamColor { get; set; }

    /// <summary>The piece of the team's land that the character enlarges with its loops.</summary>
    public TeamBattleZone? PlayerZone { get; set; }

    public override ZoneBase? OwnZone => PlayerZone.AliveOrNull();

    /// <summary>All bots have the same ID. It only distinguishes them from the local player.</summary>
    public override int ID => IsAI ? BotID : LocalID;

    public override bool IsLocalPlayer => !IsAI;

    public override Colour LandColour => TeamColor.GetColour();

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
        Trail.AddColliderTo(_trailHolder);
        EnterArena();
    }

    protected override void OnDestroyed()
    {
        SpeedModel.Clear();
        _trailHolder?.Destroy();
    }

    /// <summary>Returns the player's selected skin, or a random one for a bot. Heroes have no powers in this mode.</summary>
    SkinModel? ChooseSkin()
    {
        var skins = ServiceController.Get<SkinController>();
        var worn = _characters.Get().GetAllSkinsInUse();
        var all = ServiceController.Get<CharactersManager>();
        if (!all.CanShowPowers)
            return IsAI ? skins.GetRandomSkin(worn) : skins.GetCurrentSkin();
        return IsAI
            ? all.GetRandomBotCharacter(worn, _characters.Get().TotalPlayersCount)?.Skin
                ?? skins.GetRandomSkin(worn)
            : all.GetSelectedCharacter().Skin;
    }
}
