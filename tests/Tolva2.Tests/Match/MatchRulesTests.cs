using Tolva2.ArenaItems;
using Tolva2.Economy;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;
using Tolva2.World;
using static Tolva2.World.WorldMapQuestTasks;

namespace Tolva2.Tests.Match;

public sealed class MatchRulesTests : PlayerAndBotTest
{
    public enum Protection
    {
        None,
        Fever,
        Shield,
        Invincible,
    }

    [Theory]
    [InlineData(Protection.None, DeathReason.hit_trail, DeathReason.none)]
    [InlineData(Protection.Fever, DeathReason.none, DeathReason.fever_kill)]
    [InlineData(Protection.Shield, DeathReason.none, DeathReason.defence_kill)]
    [InlineData(Protection.Invincible, DeathReason.none, DeathReason.none)]
    public void A_fever_or_shield_power_up_kills_bots_that_cross_the_trail_of_the_player(
        Protection protection,
        DeathReason playerDeathReason,
        DeathReason botDeathReason
    )
    {
        WalkTo(Local, Home + new Vector2(10, 0));
        Protect(Local, protection);

        PlaceAt(Bot, Home + new Vector2(6, 0));
        RunFrames(3);

        Assert.Equal((playerDeathReason, botDeathReason), (Local.DeathReason, Bot.DeathReason));
    }

    [Fact]
    public void The_player_kills_a_bot_by_touching_its_trail()
    {
        WalkTo(Bot, BotHome + new Vector2(8, 0));

        Local.OnContactEnter(Bot.TrailCollider);

        Assert.Equal((DeathReason.hit_trail, 1), (Bot.DeathReason, Local.KillCount));
    }

    [Theory]
    [InlineData(false, DeathReason.hit_own_trail)]
    [InlineData(true, DeathReason.none)] // the trail starts again at the player's position
    public void Crossing_their_own_trail_kills_the_player_unless_trail_forgiveness_is_on(
        bool isForgiven,
        DeathReason reason
    )
    {
        FeatureManager.Configuration.TrailCutForgiveness.Initialize(
            new() { IsEnabled = isForgiven }
        );
        WalkTo(Local, Home + new Vector2(10, 0));
        Assert.False(Local.IsDead);

        WalkTo(Local, Home + new Vector2(10, 4));
        WalkTo(Local, Home + new Vector2(6, 4));
        WalkTo(Local, Home + new Vector2(6, 0));

        Assert.Equal((reason, 0), (Local.DeathReason, Local.KillCount));
        Assert.Equal(!isForgiven, Local.PlayerZone!.IsPointInside(Home));
    }

    [Fact]
    public void The_player_can_safely_return_to_their_land_beside_the_start_of_their_trail()
    {
        var border = Local.PlayerZone!.ZonePoints.Max(point => point.X) - Home.X;
        WalkTo(Local, Home + new Vector2(border + 6, 0));
        WalkTo(Local, Home + new Vector2(border + 6, 5));
        WalkTo(Local, Home + new Vector2(border + 1, 1));
        WalkTo(Local, Home);

        Assert.Equal((false, true), (Local.IsDead, Local.IsPlayerInZone));
    }

    [Fact]
    public void A_loop_becomes_land_when_the_player_returns_to_their_own_land()
    {
        var loops = 0;
        Local.LoopClosed += _ => loops++;
        var before = Local.PlayerZone!.GetMeshArea();
        Local.IncreaseKillCount();

        WalkTo(Local, Home + new Vector2(8, 0));
        Assert.Equal((false, before), (Local.IsPlayerInZone, Local.PlayerZone.GetMeshArea()));
        WalkTo(Local, Home + new Vector2(8, 8));
        WalkTo(Local, Home + new Vector2(0, 8));
        WalkTo(Local, Home);

        Assert.Equal((true, 1, 0), (Local.IsPlayerInZone, loops, Local.Points.Count));
        Assert.Equal(0, Local.SerialKillCount);
        Assert.InRange(Local.PlayerZone.GetMeshArea(), before + 50, before + 64);
    }

    [Fact]
    public void An_exception_in_an_event_handler_does_not_stop_a_loop_from_becoming_land()
    {
        Local.EnteredZone += (_, _) => throw new InvalidOperationException("deaf");
        WalkTo(Local, Home + new Vector2(8, 0));
        WalkTo(Local, Home + new Vector2(8, 8));
        WalkTo(Local, Home + new Vector2(0, 8));
        WalkTo(Local, Home);

        ExpectError("deaf");
        Assert.Empty(Local.Points);
        Assert.True(Local.PlayerZone!.IsPointInside(Home + new Vector2(7, 4)));
    }

    [Fact]
    public void The_trail_of_a_dead_player_no_longer_blocks_pathfinding()
    {
        var ground = ServiceController.Get<PlaygroundView>().Grid!;
        var free = ground.WalkableNodeCount;
        WalkTo(Local, Home + new Vector2(12, 0));
        Assert.True(ground.WalkableNodeCount < free);

        Local.KillPlayer(fromVictory: false, DeathReason.time_out);
        RunFrames(3);

        Assert.Equal(free, ground.WalkableNodeCount);
    }

    [Fact]
    public void A_player_who_kills_a_bot_gets_its_land_and_runs_faster()
    {
        var (before, stolen) = (Local.PlayerZone!.GetMeshArea(), 0f);
        EventBus.PaintStolen += (_, share) => stolen += share;
        var speed = Local.SpeedModel.GetLinearSpeed();
        WalkTo(Bot, BotHome + new Vector2(8, 0));

        WalkTo(Local, BotHome + new Vector2(5, 0));

        Assert.Equal((DeathReason.hit_trail, 1), (Bot.DeathReason, Local.KillCount));
        Assert.True(Local.SpeedModel.GetLinearSpeed() > speed);
        Assert.True(Local.PlayerZone.IsPointInside(Home));
        Assert.True(Local.PlayerZone.IsPointInside(BotHome - new Vector2(2.5f, 0)));
        Assert.False(Local.PlayerZone.IsPointInside(BotHome + new Vector2(7.5f, 0))); // behind the cut of the trail
        Assert.True(Local.PlayerZone.GetMeshArea() > before);
        Assert.Equal(Bot.ZonePercent, stolen, 0.001f);
    }

    [Fact]
    public void The_growth_reward_enlarges_a_character_to_a_fixed_size_even_if_it_started_larger()
    {
        Local.SetInitialLevel(4);
        Assert.Equal(1.6f, Local.CurrentScale, 0.01f);

        Local.IncreaseScale();
        RunFrames(Second);

        Assert.Equal(1.86f, Local.CurrentScale, 0.01f);
    }

    [Fact]
    public void Killing_a_bot_with_larger_but_distant_land_does_not_replace_the_land_of_the_player()
    {
        var stolen = 0f;
        EventBus.PaintStolen += (_, share) => stolen += share;
        Bot.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(BotHome, 6), checkOverflow: false);

        Bot.Die(killer: Local, deathReason: DeathReason.fire_tower);

        Assert.True(Local.PlayerZone!.IsPointInside(Home));
        Assert.False(Local.PlayerZone.IsPointInside(BotHome));
        Assert.Equal(0, stolen);
    }

    [Fact]
    public void A_revived_player_without_land_gets_new_land_and_keeps_the_kills_of_this_match()
    {
        var kills = Assert
            .Single(Scenes.FindComponents<GameplayKillCountView>())
            .Object.GetInChildren<Counter>()!;
        var quest = new WorldMapQuestActiveTaskData
        {
            Task = WorldMapQuestTasks.KillNumberOfEnemies,
            RequiredCount = 3,
        };
        ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask = quest;
        Local.IncreaseKillCount();
        Local.IncreaseScale();
        RunFrames(Second);
        Assert.Equal((1, 1), (kills.Value, quest.CurrentCount));
        Local.Die(countKill: false);
        Local.PlayerZone!.Object.Destroy();

        Local.Respawn();
        RunFrames(Second);

        Assert.NotSame(Local, Characters.MainPlayer);
        Assert.True(Characters.MainPlayer is { IsDead: false, IsStarted: true });
        Assert.True(Characters.MainPlayer.PlayerZone.IsAlive());
        Assert.Equal((1, Local.CurrentScale), (kills.Value, Characters.MainPlayer.CurrentScale));
        Characters.MainPlayer.IncreaseKillCount();
        Assert.Equal((2, 2), (kills.Value, quest.CurrentCount));
    }

    [Fact]
    public void Bots_that_join_during_a_match_spawn_outside_the_camera_view()
    {
        RunFrames(4 * Second);
        var camera = ServiceController.Get<MainCameraController>();
        camera.Camera.Size = 40;

        for (var i = 0; i < 100; i++)
            Assert.False(
                Characters.GetAvailablePosition(radius: 3, safeZoneRadius: 0) is var place
                    && place != Vector2.Zero
                    && camera.IsCircleInView(place, radius: 0)
            );
    }

    [Fact]
    public void Owning_almost_the_whole_arena_counts_as_100_percent_and_wins_the_match()
    {
        FeatureManager.Configuration.BonusGame.Initialize(new() { IsEnabled = false });
        var arena = ServiceController.Get<PlaygroundView>();
        var finished = 0;
        EventBus.CoreMatchFinished += share => finished = share;

        Local.DrawGivenShape(
            Array.ConvertAll(arena.Points, point => point * 0.97f),
            showFlyingText: false,
            killPlayersInsideCreatedZone: false
        );
        Assert.Equal(94.4f, Local.ZonePercent, 0.1f);
        Local.DrawGivenShape(
            Array.ConvertAll(arena.Points, point => point * 0.995f),
            showFlyingText: false,
            killPlayersInsideCreatedZone: false
        );

        Assert.Equal(100, Local.ZonePercent);
        RunFrames(10 * Second);
        Assert.Equal(100, finished);
    }

    [Fact]
    public void Kills_and_land_earn_coins_and_experience()
    {
        var arena = ServiceController.Get<PlaygroundView>();
        CurrenciesController.SetCurrency(Currency.XP, 1); // with any XP, the XP road is enabled
        var before = GetEarnings();

        Local.IncreaseKillCount();
        var afterKill = GetEarnings();
        Local.DrawGivenShape(
            Array.ConvertAll(arena.Points, point => point * 0.5f),
            showFlyingText: false,
            killPlayersInsideCreatedZone: false
        );

        Assert.True(before.Coins < afterKill.Coins && afterKill.Coins < GetEarnings().Coins);
        Assert.True(before.XP < afterKill.XP && afterKill.XP < GetEarnings().XP);

        (long Coins, long XP) GetEarnings() =>
            (Match.CoinsGameplay, CurrenciesController.GetCurrency(Currency.XP));
    }

    [Fact]
    public void Every_quest_task_can_be_completed_during_a_match()
    {
        var bonuses = ServiceController.Get<BonusManager>();
        (WorldMapQuestTasks Task, Action Do)[] actions =
        [
            (CaptureTerritory, () => SetPlayerLandShare(0.3f)),
            (BecomeTheKing, () => RunFrames(4 * Second)),
            (InstantWinQuest, () => SetPlayerLandShare(0.01f)),
            (StayOutsideOfTheTerritory, () => WalkTo(Local, Home + new Vector2(25, 0))),
            (KillNumberOfEnemies, Local.IncreaseKillCount),
            (DoubleKill, Local.IncreaseKillCount),
            (TripleKill, Local.IncreaseKillCount),
            (GetXCoins, Local.IncreaseKillCount),
            (KillTheKing, () => EventBus.FireOpponentKilled(null, opponentWasKing: true)),
            (UseXTimesColorPump, () => EventBus.FireTowerUsed(null)),
            .. PowerUps.UsableInMatch.Select(bonus =>
                (bonus.TrackingIds.Quest, (Action)(() => bonuses.UsePowerUp(bonus)))
            ),
        ];

        Assert.Empty(
            QuestTable
                .Instance.AllQuests.Select(asked => asked.Task)
                .Except(actions.Select(action => action.Task))
        );
        foreach (var (task, action) in actions)
        {
            var asked = new WorldMapQuestActiveTaskData { Task = task, RequiredCount = 1 };
            ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask = asked;
            action();
            Assert.True(asked.IsCompleted, $"{task}");
        }
    }

    static void Protect(Player player, Protection protection)
    {
        var bonuses = ServiceController.Get<BonusManager>();
        if (protection == Protection.Fever)
            bonuses.TriggerBonusEffect(PowerUps.Get(PowerUpType.Fever), player, "test");
        if (protection == Protection.Shield)
            bonuses.TriggerBonusEffect(PowerUps.Get(PowerUpType.Defend), player, "test");
        player.SetInvincible(protection == Protection.Invincible);
    }
}
