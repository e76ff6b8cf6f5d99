using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>Shield power-up: other characters cannot harm its owner, and die if they touch the owner's trail.</summary>
public sealed class BonusDefence : BonusBase
{
    public override PowerUpType PowerUpType => PowerUpType.Defend;

    public override string Name => "DefenceBonus";

    public override string TitleName => "Defense";

    public override Colour Color => Palette.PlayerBlue;

    public override string TipTranslationKey => "Tip/Shield";

    public override PowerUpTrackingIds TrackingIds { get; } =
        new(
            Placement.upgrade_defence,
            Placement.start_with_defence,
            Placement.in_game_pickup_defence,
            MissionMetrics.DefensePowerups,
            WorldMapQuestTasks.FindAndUseADefencePowerup
        );

    protected override PowerUpDuration Time =>
        new(Config.DefenceTimer, Config.DefenceTimerIncreaseBy, Config.DefenceTimerCap);

    protected override string[] UpgradePriceIds => Config.ShieldUpgradeSinks;

    public override void OnStartEffect(Player player)
    {
        Feedback.Play("PowerUp_Water");
        player.ShowShield();
    }

    public override void OnEndEffect(Player player) => player.HideShield();

    public override Picture Icon =>
        Picture.GetOrMake(
            "Power Shield",
            100,
            100,
            drawing => drawing.DrawShield("#C9D6F2", "#27418F", Palette.PlayerBlue, Palette.Gold),
            overhang: 8
        );
}
