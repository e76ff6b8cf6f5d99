using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.Presentation;

public sealed class MatchHudTests : RunningMatchTest
{
    [Fact]
    public void Moving_the_minimap_to_the_right_side_moves_the_active_power_up_to_the_left()
    {
        var (map, powerUp) = (Find<GameplayMinimapView>(), Find<ActivePowerUpView>());
        Assert.True(map.CanvasCentre.X < powerUp.CanvasCentre.X);

        ServiceController.Get<SettingsController>().SetMinimapPosition(onRight: true);

        Assert.True(map.CanvasCentre.X > powerUp.CanvasCentre.X);
    }

    [Fact]
    public void New_players_see_hints_first_about_steering_then_about_loops_then_about_their_trail()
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
        Assert.True(Input.VirtualStickCentre is { X: > 500 and < 600 });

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
    public void The_headline_about_a_kill_is_replaced_at_once_by_the_next_kill()
    {
        var headline = Find<GamePlayTextEffectView>();
        Local.IncreaseKillCount();
        RunFrames(Second / 4);
        Assert.Equal("Gotcha!", headline.Text);

        Local.IncreaseKillCount();
        RunFrames(2);

        Assert.Equal("Double!", headline.Text);
    }

    [Fact]
    public void Completing_a_challenge_for_a_skin_shows_a_notification_during_the_match()
    {
        var challenges = ServiceController.Get<WeeklyMissionsController>().StateModel.SkinMissions;

        ServiceController.Get<MissionProgressController>().Complete(challenges[0]);
        RunFrames(Second / 2);

        Assert.True(Find<MissionsNotificationView>().IsPlaying);
    }

    [Fact]
    public void A_skin_unlocked_as_the_match_ends_is_shown_by_its_popup_but_not_by_a_notification()
    {
        var challenges = ServiceController.Get<WeeklyMissionsController>().StateModel.SkinMissions;
        ServiceController.Get<MissionProgressController>().Complete(challenges[0]);
        ServiceController.Get<GameplayController>().FinishGame(10, win: false, victoryPlayer: null);

        RunUntil(() => Ui!.CurrentPopup is SkinUnlockedPopupView);
        Ui!.CurrentPopup!.Close();
        RunFrames(Second);

        Assert.IsType<HomeScreenView>(Ui.CurrentScreen);
        Assert.DoesNotContain(Scenes.FindComponents<MissionsNotificationView>(), notification =>
            notification.IsActiveAndEnabled
        );
    }

    static T Find<T>()
        where T : Element => Assert.Single(Scenes.FindComponents<T>());
}
