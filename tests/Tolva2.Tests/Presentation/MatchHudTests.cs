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
    public void The_text_for_won_land_below_a_headline_does_not_cover_the_name_of_a_bot()
    {
        var camera = ServiceController.Get<MainCameraController>().Camera;
        RunFrames(Second);
        Bot.Position = camera.CanvasToWorld(new(540, 1200));
        ServiceController
            .Get<GamePlayTextEffectController>()
            .ShowTextEffect(new("Speed!", Colour.White, 0.5f, 1));
        RunFrames(2);

        var text = ShowLandChange(1);

        Assert.NotEqual(0, text.Position.X);
    }

    [Fact]
    public void The_text_for_won_land_stays_above_the_player_when_the_view_shifts_at_the_coast()
    {
        var camera = ServiceController.Get<MainCameraController>().Camera;
        Local.SetInvincible(true);
        RunFrames(Second);
        var text = ShowLandChange(1);
        var shiftBefore = camera.LensShift;

        Local.Position = ServiceController.Get<PlaygroundView>().Points[0].WithZ(0);
        RunFrames(2);

        Assert.NotEqual(shiftBefore, camera.LensShift);
        var distance = text.CanvasCentre - camera.WorldToCanvas(Local.Position);
        Assert.Equal(0, distance.X, tolerance: 20);
        Assert.InRange(distance.Y, 100, 300);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(-5)]
    public void The_text_for_won_land_is_above_the_player_even_if_a_bot_is_there(float botY)
    {
        StandStillInEmptyArena();
        Bot.Position = Local.Position + new Vector3(1, botY, 0);
        RunFrames(2);

        var text = ShowLandChange(1);

        var camera = ServiceController.Get<MainCameraController>().Camera;
        var height = text.CanvasCentre.Y - camera.WorldToCanvas(Local.Position).Y;
        Assert.InRange(height, 100, 300);
    }

    [Fact]
    public void The_text_for_lost_land_is_far_from_the_player_and_hides_the_name_of_a_bot_behind_it()
    {
        StandStillInEmptyArena();
        var camera = ServiceController.Get<MainCameraController>().Camera;
        var text = ShowLandChange(-1, taker: Bot);
        var distance = text.CanvasCentre - camera.WorldToCanvas(Local.Position);
        Assert.True(distance.Length() > 400);

        Bot.Position = camera.CanvasToWorld(text.CanvasCentre - new Vector2(0, 70));
        RunFrames(5);

        Assert.Equal(0, ((PlayerHudView)Bot.UIContainer!).Object.Get<NameLabel>()!.Tint.A);
    }

    GameplayFlyingTextView ShowLandChange(float percent, PlayerBase? taker = null)
    {
        ServiceController
            .Get<FlyingTextController>()
            .ShowText(
                new(GameplayFlyingTextType.PercentageGain, percent, Colour.White, Taker: taker)
            );
        RunFrames(2);
        return Scenes.FindComponents<GameplayFlyingTextView>().Find(view => view.IsRunning)!;
    }

    [Fact]
    public void Praise_disappears_as_soon_as_the_player_dies()
    {
        var headlines = ServiceController.Get<GamePlayTextEffectController>();
        headlines.ShowTextEffect(new("On a roll!", Colour.White, 0.5f, 1));

        Local.Die();
        RunFrames(2);

        Assert.False(headlines.IsShowing);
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
    public void A_killed_bot_that_follows_the_player_is_hidden_behind_their_name_and_near_other_characters()
    {
        Local.SetMovementEnabled(false, "test");
        Bot.Die(killer: Local);
        var wagon = Local.Get<EnemyTrain>()!.Enemies[0].Wagon!;
        var body = wagon.Get<CharacterView>()!;
        wagon.Get<Follow>()!.Enabled = false;

        MoveWagonAndWait(Local.UIContainer!.Position);
        Assert.Equal(0, body.PulseScale);

        MoveWagonAndWait(Local.Position - new Vector3(0, 3, 0));
        Assert.Equal(1, body.PulseScale);

        var other = ServiceController
            .Get<ZoneManager>()
            .Players.Find(player => player is { IsAI: true, IsDead: false })!;
        other.SetMovementEnabled(false, "test");
        MoveWagonAndWait(other.Position - new Vector3(0, 1, 0));
        Assert.Equal(0, body.PulseScale);

        void MoveWagonAndWait(Vector3 position)
        {
            wagon.Position = position;
            RunFrames(Second / 4);
        }
    }

    [Fact]
    public void Only_the_plate_of_the_leaderboard_fades_in_front_of_a_bot_and_the_name_of_the_bot_is_hidden()
    {
        var leaderboard = Find<GameplayLeaderboardView>();
        Bot.SetInvincible(true);
        LeaveLand();
        Assert.Equal(1, GetPlateAlpha(leaderboard));

        KeepBotAt(leaderboard.CanvasCentre - new Vector2(0, 80));
        Assert.Equal(1, leaderboard.Alpha);
        Assert.InRange(GetPlateAlpha(leaderboard), 0.4f, 0.6f);
        Assert.Equal(0, Bot.UIContainer!.Get<NameLabel>()!.Tint.A);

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
    public void The_name_of_a_bot_is_hidden_behind_the_icon_of_a_power_up_but_not_if_the_icon_is_hidden()
    {
        var corner = Find<ActivePowerUpView>().CanvasCentre - new Vector2(0, 80);
        Bot.SetInvincible(true);

        KeepBotAt(corner);
        Assert.Equal(1, Bot.UIContainer!.Get<NameLabel>()!.Tint.A);

        ServiceController.Get<BonusManager>().UsePowerUp(PowerUps.Get(PowerUpType.Fever));
        KeepBotAt(corner);
        Assert.Equal(0, Bot.UIContainer!.Get<NameLabel>()!.Tint.A);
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
    public void A_long_name_is_hidden_before_its_end_slides_under_the_leaderboard()
    {
        var leaderboard = Find<GameplayLeaderboardView>();
        var name = Bot.UIContainer!.Get<NameLabel>()!;
        Bot.PlayerName = "Eighteen letters!!";
        Bot.SetInvincible(true);
        RunFrames(Second);
        var besideLeaderboard = new Vector2(
            leaderboard.CanvasArea.Right,
            leaderboard.CanvasCentre.Y - 80
        );

        KeepBotAt(besideLeaderboard + new Vector2(230, 0));
        Assert.Equal(1, name.Tint.A);

        KeepBotAt(besideLeaderboard + new Vector2(100, 0));
        Assert.Equal(0, name.Tint.A);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_the_plate_of_a_hint_fades_while_a_bot_is_behind_it(bool isPlayerAtHome)
    {
        var hint = Find<MatchHintView>().Object.GetInChildren<PillLabel>(includeInactive: true)!;
        Bot.SetInvincible(true);
        LeaveLand();
        if (isPlayerAtHome)
            Local.Position = Local.PlayerZone!.Offset.WithZ(0);
        Assert.Equal((true, 1), (hint.IsActiveAndEnabled, hint.Alpha));

        KeepBotAt(hint.CanvasCentre);
        Assert.Equal(1, hint.Alpha);
        Assert.InRange(hint.PlateAlpha, 0.4f, 0.6f);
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

    [Fact]
    public void New_players_see_hints_about_steering_then_loops_then_dangers_then_filling_a_country()
    {
        // Caught rivals that follow the player would be explained, too.
        FeatureManager.Configuration.EnemyTrain.Config.IsEnabled = false;
        var hint = Find<JoystickView>().Object.GetInChildren<Label>(includeInactive: true)!;
        RunFrames(2);
        Assert.Equal("HowToSteer", hint.TranslationKey);

        Input.FeedPointer(new(500, 700), isDown: true);
        RunFrames(2);
        Assert.Equal("HowToSteer", hint.TranslationKey);
        Input.FeedPointer(new(600, 700), isDown: true);
        RunFrames(2);

        Assert.Equal("LeaveYourLand", hint.TranslationKey);
        Assert.True(hint.IsActiveAndEnabled);
        Assert.True(Input.VirtualStickCentre is { X: > 500 and < 600 });

        Local.SetInvincible(true);
        CloseLoop();
        Assert.Equal("RivalsCutTrails", hint.TranslationKey);
        RunFrames(7 * Second);
        Assert.False(hint.IsActiveAndEnabled);
        RunFrames(4 * Second);
        Assert.Equal("Tip/OwnTrail", hint.TranslationKey);
        Assert.True(hint.IsActiveAndEnabled);
        RunFrames(10 * Second);
        Assert.Equal("Tip/Countries", hint.TranslationKey);
        RunFrames(6 * Second);
        Assert.False(hint.IsActiveAndEnabled && hint.TranslationKey == "Tip/Countries");

        // The HUD is opened again for the next match.
        var joystick = Find<JoystickView>().Object;
        joystick.IsActive = false;
        joystick.IsActive = true;
        CloseLoop();
        Assert.Equal("RivalsCloseLoops", hint.TranslationKey);
    }

    [Fact]
    public void The_hint_about_loops_stays_if_the_player_only_reaches_the_land_of_a_caught_rival()
    {
        var hint = Find<JoystickView>().Object.GetInChildren<Label>(includeInactive: true)!;
        StartSteering();
        Local.SetInvincible(true);

        // The land of a caught rival reaches the player just before the kill is counted.
        Local.LoopClosed += CountKill;
        CloseLoop();
        Assert.Equal("LeaveYourLand", hint.TranslationKey);

        Local.LoopClosed -= CountKill;
        CloseLoop();
        Assert.Equal("RivalsCutTrails", hint.TranslationKey);

        void CountKill(PlayerBase player) => player.IncreaseKillCount();
    }

    [Fact]
    public void A_new_player_with_a_long_trail_is_told_to_run_back_onto_their_land()
    {
        var hint = Find<JoystickView>().Object.GetInChildren<Label>(includeInactive: true)!;
        StartSteering();
        Local.SetInvincible(true);
        RunUntil(() => Local.Trail.DrawnLine.Count > 40);

        Assert.Equal("ReturnToYourLand", hint.TranslationKey);

        Input.FeedPointer(new(300, 700), isDown: true);
        RunFrames(Second);
        Assert.Equal("ReturnToYourLand", hint.TranslationKey);

        Local.Position = Local.PlayerZone!.Offset.WithZ(0);
        RunFrames(Second / 2);
        Assert.Equal("RivalsCutTrails", hint.TranslationKey);
    }

    [Fact]
    public void Near_the_trail_of_a_rival_a_hint_says_how_to_kill_rivals_until_the_player_has_killed_one()
    {
        var hint = Find<JoystickView>().Object.GetInChildren<Label>(includeInactive: true)!;
        StartSteering();
        Local.SetInvincible(true);
        CloseLoop();
        Local.SetMovementEnabled(false, "test");
        RunFrames(12 * Second);
        Assert.Equal(0, Local.KillCount);

        var rival = ServiceController
            .Get<ZoneManager>()
            .Players.First(player => player is { IsAI: true, IsDead: false });
        rival.SetInvincible(true);
        rival.Position = Local.Position + new Vector3(12, 0, 0);
        RunUntil(() => hint.TranslationKey == "Tip/CutTrail");
        Assert.True(hint.IsActiveAndEnabled);

        Local.IncreaseKillCount();
        RunFrames(2);
        Assert.False(hint.IsActiveAndEnabled);
    }

    [Fact]
    public void A_hint_explains_the_active_power_up_to_new_players()
    {
        var hint = Find<JoystickView>().Object.GetInChildren<Label>(includeInactive: true)!;
        StartSteering();

        ServiceController.Get<BonusManager>().UsePowerUp(PowerUps.Get(PowerUpType.Fever));
        RunFrames(2);
        Assert.Equal("FirstFever", hint.TranslationKey);

        ServiceController.Get<BonusManager>().CancelBonusOnPlayer(Local);
        RunFrames(2);
        Assert.Equal("LeaveYourLand", hint.TranslationKey);
    }

    [Fact]
    public void A_hint_explains_colour_pumps_only_when_the_player_sees_one_for_the_first_time()
    {
        var hint = Find<JoystickView>().Object.GetInChildren<Label>(includeInactive: true)!;
        StandStillInEmptyArena();

        PlacePump();
        Assert.Equal("Tip/Pump", hint.TranslationKey);
        RunFrames(SecondsToNextHint * Second);
        Assert.Equal("Tip/OwnTrail", hint.TranslationKey);

        ServiceController.Get<SpawnManager>().RemoveSpawnedObjects();
        PlacePump();
        Assert.NotEqual("Tip/Pump", hint.TranslationKey);

        void PlacePump()
        {
            Place(GameplayColorPumpItem.Template, Local.Position.XY() + new Vector2(6, 0));
            RunFrames(SecondsToNextHint * Second);
        }
    }

    [Theory]
    [InlineData("hint")]
    [InlineData("leaderboard")]
    [InlineData("progress bar")]
    public void No_hint_explains_an_object_that_the_HUD_covers(string cover)
    {
        var hint = Find<MatchHintView>().Object.GetInChildren<Label>(includeInactive: true)!;
        var camera = ServiceController.Get<MainCameraController>().Camera;
        StandStillInEmptyArena();
        RunFrames(Second);

        var canvasPosition = cover switch
        {
            "hint" => hint.CanvasCentre,
            "leaderboard" => Find<GameplayLeaderboardView>().CanvasCentre,
            _ => LevelProgressView.MiddleInMatch * Camera.CanvasSize - new Vector2(0, 200),
        };
        Place(GameplayColorPumpItem.Template, camera.CanvasToWorld(canvasPosition).XY());
        RunFrames(SecondsToNextHint * Second);
        Assert.Equal("Tip/OwnTrail", hint.TranslationKey);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_arrow_to_a_distant_key_pickup_does_not_cover_the_hint_about_it(
        bool isWindowWide
    )
    {
        if (isWindowWide && !TestWindow.TryOpen(640, 360))
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        StandStillInEmptyArena();
        Place(KeyCollectable.Template, Local.Position.XY());
        var key = ServiceController.Get<SpawnManager>().SpawnedObjects[0];
        var arrow = SpawnableFollower.Make(Local)!;
        arrow.Follow(key, icon: null);
        RunFrames(Second / 2);

        var coveredHints = new List<(int KeyX, Rect Hint)>();
        for (var x = -60; x <= 60; x += 4)
        {
            key.Position = Local.Position + new Vector3(x, -60, 0);
            RunFrames(2);
            var hint = Find<MatchHintView>().HintArea!.Value;
            if (hint.Shrunk(-50).Contains(arrow.CanvasCentre))
                coveredHints.Add((x, hint));
        }
        GameWindow.Close();

        Assert.Empty(coveredHints);
    }

    [Fact]
    public void An_arrow_leads_to_a_new_kind_of_pickup_only_after_a_hint_has_explained_it()
    {
        var spawner = ServiceController.Get<SpawnManager>();
        spawner.RemoveSpawnedObjects();
        PlaceDistantKey();
        Assert.Null(GetArrowTarget());

        StandStillInEmptyArena();
        PlaceDistantKey();
        Assert.Equal(spawner.SpawnedObjects[0], GetArrowTarget());

        void PlaceDistantKey()
        {
            var newKind = new Spawnee("test", KeyCollectable.Template)
            {
                CountPerLevel = 1,
                MinimapIcon = Icons.Key,
                IsWanted = () => true,
            };
            spawner.Spawn(newKind, Local.Position.XY() + new Vector2(60, 0));
            RunFrames(SecondsToNextHint * Second);
        }

        static Spawnable? GetArrowTarget() =>
            Ui!
                .CurrentScreen!.Object.GetInChildren<SpawnableFollower>(includeInactive: true)
                ?.Spawnable;
    }

    [Theory]
    [InlineData(-50)]
    [InlineData(50)] // in the same direction as the key
    public void The_arrow_to_the_key_is_there_and_uncovered_even_if_another_one_leads_to_a_nearer_new_pickup(
        float newPickupX
    )
    {
        StandStillInEmptyArena();
        var key = new Spawnee("key", KeyCollectable.Template)
        {
            CountPerLevel = 1,
            MinimapIcon = Icons.Key,
            IsImportant = true,
        };
        var newKind = new Spawnee("new", KeyCollectable.Template)
        {
            CountPerLevel = 1,
            MinimapIcon = Icons.Key,
            IsWanted = () => true,
        };
        var spawner = ServiceController.Get<SpawnManager>();
        spawner.Spawn(key, Local.Position.XY() + new Vector2(60, 0));
        spawner.Spawn(newKind, Local.Position.XY() + new Vector2(newPickupX, 0));
        RunFrames(SecondsToNextHint * Second);

        var arrows = Find<GameScreenView>()
            .ScreenRect.Object.Children.Select(child => child.Get<SpawnableFollower>())
            .OfType<SpawnableFollower>()
            .ToArray();
        Assert.Equal([key, newKind], arrows.Select(arrow => arrow.Spawnable?.Spawnee));
        Assert.All(arrows, arrow => Assert.Equal(1, arrow.Alpha));
        Assert.True(Vector2.Distance(arrows[0].CanvasCentre, arrows[1].CanvasCentre) > 120);
    }

    [Fact]
    public void Colour_pumps_are_explained_before_other_objects()
    {
        var hint = Find<MatchHintView>().Object.GetInChildren<Label>(includeInactive: true)!;
        StandStillInEmptyArena();

        Place(KeyCollectable.Template, Local.Position.XY() - new Vector2(6, 0));
        Place(GameplayColorPumpItem.Template, Local.Position.XY() + new Vector2(6, 0));
        RunFrames(SecondsToNextHint * Second);
        Assert.Equal("Tip/Pump", hint.TranslationKey);

        RunFrames(SecondsToNextHint * Second);
        Assert.Equal("FirstKey", hint.TranslationKey);
    }

    [Fact]
    public void A_hint_about_a_key_pickup_is_interrupted_by_one_about_a_new_power_up_and_then_returns()
    {
        var hint = Find<MatchHintView>().Object.GetInChildren<Label>(includeInactive: true)!;
        StandStillInEmptyArena();
        Place(KeyCollectable.Template, Local.Position.XY() - new Vector2(6, 0));
        RunFrames(SecondsToNextHint * Second);

        ServiceController.Get<BonusManager>().UsePowerUp(PowerUps.Get(PowerUpType.Fever));
        RunFrames(2);
        Assert.Equal("FirstFever", hint.TranslationKey);
        RunFrames(SecondsToNextHint * Second);
        Assert.Equal("FirstKey", hint.TranslationKey);
    }

    [Fact]
    public void Seeing_new_objects_only_briefly_does_not_stop_the_hints_about_dangers()
    {
        var hint = Find<MatchHintView>().Object.GetInChildren<Label>(includeInactive: true)!;
        StandStillInEmptyArena();

        foreach (
            var template in (Template[])[KeyCollectable.Template, GameplayColorPumpItem.Template]
        )
        {
            Place(template, Local.Position.XY() + new Vector2(6, 0));
            RunFrames(Second / 2);
            ServiceController.Get<SpawnManager>().RemoveSpawnedObjects();
            RunFrames(2);
        }

        Assert.Equal("RivalsCutTrails", hint.TranslationKey);
    }

    /// <summary>A hint is visible for 6 seconds, and the next one appears 4 seconds later.</summary>
    const int SecondsToNextHint = 11;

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
