using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>Power-up that zooms the camera out, so that the player sees much more of the arena.</summary>
public sealed class EagleEyeBonus : BonusBase
{
    static readonly Colour Violet = "#A65BFF";

    public override PowerUpType PowerUpType => PowerUpType.EagleEye;

    public override string Name => "EagleEye";

    public override string TitleName => "Eagle Eye";

    public override Colour Color => Violet;

    public override string TipTranslationKey => "Tip/Eagle";

    public override PowerUpTrackingIds TrackingIds { get; } =
        new(
            Placement.upgrade_eagle,
            Placement.start_with_eagle,
            Placement.in_game_pickup_eagle,
            MissionMetrics.EagleEyePowerups,
            WorldMapQuestTasks.FindAndUseAEaglePowerup
        );

    protected override PowerUpDuration Time =>
        new(Config.EagleTimer, Config.EagleTimerIncreaseBy, Config.EagleTimerCap);

    protected override string[] UpgradePriceIds => Config.VisionUpgradeSinks;

    static CameraZoom Camera => ServiceController.Get<CameraZoom>();

    public override void OnStartEffect(Player player)
    {
        Feedback.Play("PowerUp_Eagle");
        if (player.IsLocalPlayer)
            Camera.TriggerEagleView(Maths.Round(TotalDuration));
    }

    public override void OnEndEffect(Player player)
    {
        if (!player.IsLocalPlayer || Camera is not { } camera)
            return;
        camera.EndEagleEye();
        camera.CameraSizeOffset = 0;
        camera.AdaptCamera();
    }

    public override Picture Icon => Picture.GetOrMake("Power Eye", 100, 100, drawing =>
        {
            var lids = Shape.Parse("M 5 48 Q 50 -16 95 48 Q 50 112 5 48");
            var eye = Shape.Parse("M 15 48 Q 50 1 85 48 Q 50 95 15 48");
            drawing.DrawToy(lids, Violet, "#4A1F86", new(30, 24));
            drawing.FillRounded(eye, Colour.White, 4, shade: "#9C8BC4");
            drawing.FillRounded(Shape.Circle(50, 48, 19), "#FFB81C", 4, shade: "#C56800");
            drawing.Fill(Shape.Circle(50, 48, 10.5f), Palette.Ink);
            drawing.Fill(Shape.Circle(56, 41, 5), Colour.White);
        });
}
