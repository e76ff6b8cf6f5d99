using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.Presentation;

public sealed class MatchScreenTests : RunningMatchTest
{
    [Fact]
    public void The_map_changes_its_side_at_once_and_the_power_up_makes_room()
    {
        var (map, powerUp) = (Find<GameplayMinimapView>(), Find<ActivePowerUpView>());
        Assert.True(map.CanvasCentre.X < powerUp.CanvasCentre.X);

        ServiceController.Get<SettingsController>().SetMinimapPosition(onRight: true);

        Assert.True(map.CanvasCentre.X > powerUp.CanvasCentre.X);
    }

    [Fact]
    public void The_stick_teaches_how_to_steer_and_then_what_for_until_land_is_won_and_then_warns()
    {
        var hint = Find<JoystickView>().Object.GetInChildren<Label>(includeInactive: true)!;
        RunFrames(2);
        Assert.Equal("HowToSteer", hint.TranslationKey);

        Input.FeedPointer(new(500, 700), isDown: true);
        RunFrames(2);
        Assert.Equal("HowToSteer", hint.TranslationKey);
        Input.FeedPointer(new(600, 700), isDown: true);
        RunFrames(2);

        Assert.Equal("Tip/Loop", hint.TranslationKey);
        Assert.True(hint.IsActiveAndEnabled);
        Assert.True(Input.PointerStickCentre is { X: > 500 and < 600 });

        Local.SetInvincible(true);
        RunFrames(Second);
        Local.Position = Local.PlayerZone!.Offset.WithZ(0);
        RunFrames(Second / 2);
        Assert.Equal("Tip/OwnTrail", hint.TranslationKey);
        Assert.True(hint.IsActiveAndEnabled);
        RunFrames(6 * Second);
        Assert.False(hint.IsActiveAndEnabled);
    }

    [Fact]
    public void A_skin_that_the_match_earns_is_told_of_in_the_match()
    {
        var challenges = ServiceController.Get<WeeklyMissionsController>().StateModel.SkinMissions;

        ServiceController.Get<MissionProgressController>().Complete(challenges[0]);
        RunFrames(Second / 2);

        Assert.True(Find<MissionsNotificationView>().IsPlaying);
    }

    static T Find<T>()
        where T : Element => Assert.Single(Scenes.FindComponents<T>());
}
