using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Powers;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Tests.Engine;
using Tolva2.Ui;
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
    public void Only_the_plate_of_the_leaderboard_fades_in_front_of_a_bot()
    {
        var leaderboard = Find<GameplayLeaderboardView>();
        Bot.SetInvincible(true);
        LeaveLand();
        Assert.Equal(1, GetPlateAlpha(leaderboard));

        KeepBotAt(leaderboard.CanvasCentre - new Vector2(0, 80));
        Assert.Equal(1, leaderboard.Alpha);
        Assert.InRange(GetPlateAlpha(leaderboard), 0.4f, 0.6f);

        KeepBotAt(new(540, 500));
        RunUntil(() => GetPlateAlpha(leaderboard) == 1);
    }

    [Fact]
    public void The_leaderboard_stays_opaque_in_front_of_a_bot_while_the_player_is_safe_on_their_land()
    {
        var leaderboard = Find<GameplayLeaderboardView>();
        Bot.SetInvincible(true);
        StandStillInEmptyArena();
        Local.Position = Local.PlayerZone!.Offset.WithZ(0);
        RunFrames(Second);

        KeepBotAt(leaderboard.CanvasCentre);

        Assert.Equal(1, GetPlateAlpha(leaderboard));
    }

    [Fact]
    public void The_leaderboard_does_not_hide_the_killer_until_a_revive_is_offered()
    {
        var leaderboard = Find<GameplayLeaderboardView>();
        Bot.SetInvincible(true);
        RunFrames(Second);
        var behindLeaderboard = leaderboard.CanvasCentre - new Vector2(0, 80);

        Local.Die();
        KeepBotAt(behindLeaderboard);
        Assert.InRange(leaderboard.Alpha, 0.1f, 0.5f);

        RunFrames((int)(GameplayController.ReviveDelay * Second));
        KeepBotAt(behindLeaderboard);
        Assert.Equal(1, leaderboard.Alpha);
    }

    [Fact]
    public void A_prize_icon_fades_while_a_bot_is_behind_it_and_the_other_prize_icons_stay_opaque()
    {
        Find<GameplayMilestonesLevelProgressView>()
            .SetPrizes([
                new() { Position = 0.2f, PowerupName = "Fever" },
                new() { Position = 0.8f, PowerupName = "Fever" },
            ]);
        var icons = Scenes
            .FindComponents<GameplayMilestonesPrizeView>()
            .ConvertAll(prize => prize.Object.GetInChildren<HudFader>()!.Get<Element>()!);
        Bot.SetInvincible(true);
        LeaveLand();

        KeepBotAt(icons[0].CanvasCentre);

        Assert.InRange(icons[0].Alpha, 0.1f, 0.5f);
        Assert.Equal(1, icons[^1].Alpha);
    }

    [Fact]
    public void Both_counters_and_the_settings_button_fade_while_a_bot_is_behind_one_of_them()
    {
        var kills = Find<GameplayKillCountView>();
        var coins = Find<GameplayCurrencyView>();
        var settings = Find<GameScreenView>().CornerElements[^1];
        Bot.SetInvincible(true);
        LeaveLand();
        Assert.Equal((1, 1, 1), (settings.Alpha, GetPlateAlpha(coins), GetPlateAlpha(kills)));

        KeepBotAt(kills.CanvasCentre);

        Assert.InRange(settings.Alpha, 0.1f, 0.5f);
        Assert.All([GetPlateAlpha(coins), GetPlateAlpha(kills)], alpha =>
            Assert.InRange(alpha, 0.4f, 0.6f)
        );
    }

    [Fact]
    public void The_HUD_stays_opaque_in_front_of_a_colour_pump()
    {
        StandStillInEmptyArena();
        var kills = Find<GameplayKillCountView>();
        var camera = ServiceController.Get<MainCameraController>().Camera;

        Place(GameplayColorPumpItem.Template, camera.CanvasToWorld(kills.CanvasCentre).XY());
        RunFrames(Second / 2);

        Assert.Equal((1, 1), (kills.Alpha, GetPlateAlpha(kills)));
    }

    static float GetPlateAlpha(Element element) =>
        element.Object.GetInChildren<IHasPlate>()!.PlateAlpha;

    /// <summary>Moves the player to free ground beside their land, where a bot can cut their trail.</summary>
    void LeaveLand()
    {
        Local.SetInvincible(true);
        Local.SetMovementEnabled(false, "test");
        Local.Position = (Local.PlayerZone!.Offset + new Vector2(5, 0)).WithZ(0);
        RunFrames(Second);
        Assert.False(Local.IsPlayerInZone);
    }

    void KeepBotAt(Vector2 canvasPosition)
    {
        var camera = ServiceController.Get<MainCameraController>().Camera;
        for (var i = 0; i < Second / 2; i++)
        {
            Bot.Position = camera.CanvasToWorld(canvasPosition);
            RunFrames(1);
        }
    }

    void StandStillInEmptyArena()
    {
        ServiceController.Get<SpawnManager>().RemoveSpawnedObjects();
        StartSteering();
        Local.SetInvincible(true);
        CloseLoop();
        Local.SetMovementEnabled(false, "test");
    }

    static void Place(Template template, Vector2 position) =>
        ServiceController
            .Get<SpawnManager>()
            .Spawn(new("test", template) { CountPerLevel = 1 }, position);

    void StartSteering()
    {
        Input.FeedPointer(new(500, 700), isDown: true);
        RunFrames(2);
        Input.FeedPointer(new(600, 700), isDown: true);
        RunFrames(2);
    }

    void CloseLoop()
    {
        RunFrames(Second);
        Local.Position = Local.PlayerZone!.Offset.WithZ(0);
        RunFrames(Second / 2);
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
