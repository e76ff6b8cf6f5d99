using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.BattleRoyale;
using Tolva2.Boot;
using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.BattleRoyale;

public sealed class BattleRoyaleTests : FullGameTest
{
    const int CharacterCount = 50;

    static BattleRoyaleController BattleRoyaleMatch =>
        ServiceController.Get<BattleRoyaleController>();

    static List<Player> Players => ServiceController.Get<ZoneManager>().Players;

    [Theory]
    [InlineData(30, 140)]
    [InlineData(60, 79)]
    [InlineData(90, 18)]
    public void The_safe_circle_in_battle_royale_shrinks_between_30_and_90_seconds_into_the_match(
        float secondsSinceStart,
        float radius
    )
    {
        var danger = new DangerZone();
        danger.PickFinalSafeCentre(new(100, 0));

        danger.Update(secondsSinceStart);

        Assert.Equal(radius, danger.SafeRadius, 0.01f);
    }

    [Fact]
    public void Lava_kills_a_character_within_3_seconds_but_leaving_it_restores_full_health()
    {
        var health = new BattleRoyaleHealthModel();

        Assert.InRange(SecondsToDie(), 2.55f, 2.65f);
        health.Update(isInDangerZone: false, 0);
        Assert.Equal(1, health.HealthFraction);
        Assert.InRange(SecondsToDie(), 2.55f, 2.65f);

        float SecondsToDie()
        {
            const float step = 1 / 60f;
            var seconds = step;
            while (health.Update(isInDangerZone: true, step))
                seconds += step;
            return seconds;
        }
    }

    [Theory]
    [InlineData(2, 2, 1)]
    [InlineData(180, 180, 1)]
    [InlineData(90, 180, 51)]
    [InlineData(2, 180, 100)]
    [InlineData(0, 180, 100)]
    public void The_battle_royale_leaderboard_ranks_the_player_by_the_number_of_their_crowns(
        int crowns,
        int maxCrowns,
        int rank
    ) =>
        Assert.Equal(
            rank,
            1
                + new BattleRoyaleAllTimeLeaderboardView("Board").GetRankForCrownCount(
                    crowns,
                    maxCrowns
                )
        );

    [Fact]
    public void The_battle_royale_leaderboard_keeps_its_names_and_crowns_after_a_restart()
    {
        BattleRoyaleDataModel.Instance.TopPlayers = [new("Ann", 3, 180), new("Bo", 4, 150)];
        BattleRoyaleDataModel.Instance.IncrementPlayerCrownCount();
        var topPlayers = BattleRoyaleDataModel.Instance.TopPlayers;

        RestartProgram();
        Start();

        Assert.Equal(331, topPlayers.Sum(player => player.Count));
        Assert.Equal(topPlayers, BattleRoyaleDataModel.Instance.TopPlayers);
        Assert.Equal(1, BattleRoyaleDataModel.Instance.PlayerCrownCount);
    }

    [Fact]
    public void The_last_survivor_of_a_battle_royale_takes_first_place_and_wins_one_crown()
    {
        var ends = 0;
        EventBus.GameFinishedAllModes += _ => ends++;
        StartMatch();
        Assert.Equal(CharacterCount, Players.Count);

        foreach (var player in Players.ToArray())
            if (player.IsAI)
                player.Die(countKill: false);
        RunFrames(8 * Second);

        Assert.Equal(
            Enumerable.Range(1, CharacterCount),
            BattleRoyaleMatch.Results.Select(result => result.Position)
        );
        Assert.True(BattleRoyaleMatch.Results.First().IsLocalPlayer);
        Assert.Equal(1, BattleRoyaleDataModel.Instance.PlayerCrownCount);
        Assert.IsType<BattleRoyaleResultScreenView>(Ui!.CurrentScreen);

        // The banner for a completed mission would cover the player's rank on this screen.
        var done = ServiceController.Get<WeeklyMissionsController>().StateModel.SkinMissions[0];
        ServiceController.Get<WeeklyMissionsNotificationController>().Show(done);
        RunFrames(Second);
        Assert.DoesNotContain(Scenes.FindComponents<MissionsNotificationView>(), banner =>
            banner.IsActiveAndEnabled
        );

        Ui.CurrentScreen.GoBack();
        RunFrames(8 * Second);
        Assert.Equal(
            (1, GameMode.Default),
            (ends, ServiceController.Get<GameManager>().CurrentGameMode)
        );

        Assert.IsType<ChestsPopupView>(Ui.CurrentPopup);
        ServiceController.Get<BattleRoyaleMainMenuController>().Open();
        Assert.Single(Scenes.FindComponents<BattleRoyaleAllTimeLeaderboardView>());
    }

    [Fact]
    public void A_player_who_owns_the_whole_arena_wins_the_battle_royale()
    {
        StartMatch();

        ((Player)BattleRoyaleMatch.MainPlayer!).PlayerZone!.GenerateZoneMesh(
            ServiceController.Get<PlaygroundView>().Points,
            checkOverflow: false
        );
        RunFrames(8 * Second);

        Assert.True(BattleRoyaleMatch.Results.First().IsLocalPlayer);
        Assert.IsType<BattleRoyaleResultScreenView>(Ui!.CurrentScreen);
        Assert.Null(Ui.CurrentPopup);
    }

    [Fact]
    public void After_a_lost_battle_royale_the_best_ranks_appear_when_they_are_known()
    {
        StartMatch();
        ((Player)BattleRoyaleMatch.MainPlayer!).Die(countKill: false);
        RunFrames(3 * Second);
        Assert.Single(Scenes.FindComponents<BattleRoyaleResultScreenItemView>());

        foreach (var player in Players.ToArray())
            player.Die(countKill: false);
        RunFrames(3 * Second);

        Assert.True(Scenes.FindComponents<BattleRoyaleResultScreenItemView>().Count > 3);
    }

    [Fact]
    public void Dying_in_the_lava_plays_the_death_sound_and_switches_to_calm_music()
    {
        const int secondsToLava = 32;
        List<string> heard = [];
        StartMatch();
        foreach (var player in Players)
            player.SetMovementEnabled(false, "test");
        RunFrames(secondsToLava * Second);

        Sounds.Started += heard.Add;
        BattleRoyaleMatch.MainPlayer!.Position = new(
            0,
            FeatureManager.Configuration.BattleRoyale.Config.ArenaRadius,
            0
        );
        RunFrames(4 * Second);

        Sounds.Started -= heard.Add;
        Assert.Equal(
            DeathReason.battle_royale_danger_zone,
            BattleRoyaleMatch.MainPlayer.DeathReason
        );
        Assert.Contains("PlayerDie", heard);
        Assert.DoesNotContain("TR_Health_Out", heard);
        Assert.True(ServiceController.Get<AudioManager>().IsAmbientAudible);
    }

    [Fact]
    public void Key_pickups_and_power_ups_can_be_collected_in_battle_royale()
    {
        AnalyticsHelper.SetGameCount(50);
        CurrenciesController.SetCurrency(Currency.SK, 5);
        StartMatch();
        RunFrames(3 * Second);
        var player = BattleRoyaleMatch.MainPlayer!;
        var lying = ServiceController.Get<SpawnManager>().SpawnedObjects;

        lying.First(thing => thing is KeyCollectable).Position = player.Position;
        RunFrames(2);
        Assert.NotNull(UserInterface.Find("Keys"));

        lying.First(thing => thing is VisualBonusItem).Position = player.Position;
        RunFrames(Second);
        Tap("Free");
        RunFrames(2 * Second);
        Assert.NotNull(ServiceController.Get<BonusManager>().GetCurrentPowerup((Player)player));
    }

    void StartMatch()
    {
        ServiceController.Get<GameManager>().SetGameModeWithTransition(GameMode.BattleRoyale);
        var flow = ServiceController.Get<GameFlowController>();
        RunUntil(() =>
        {
            // Between two matches this must be null, and not the match that was destroyed.
            Assert.True(flow.CurrentGameMode is null || flow.CurrentGameMode.IsAlive());
            return ServiceController.TryGet<ZoneManager>()?.MainPlayer is { IsStarted: true };
        });
    }
}
