using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.TeamBattle;
using Tolva2.Ui;

namespace Tolva2.Tests.TeamBattle;

public sealed class TeamMatchTests : TeamMatchTest
{
    public TeamMatchTests() => JoinTeamAndStartMatch();

    public enum TrailOwner
    {
        Myself,
        Teammate,
        Enemy,
        InvincibleEnemy,
    }

    [Theory]
    [InlineData(TrailOwner.Teammate, DeathReason.none)]
    [InlineData(TrailOwner.Enemy, DeathReason.hit_trail)]
    [InlineData(TrailOwner.InvincibleEnemy, DeathReason.none)]
    public void Touching_the_trail_of_a_bot_kills_that_bot_only_if_it_belongs_to_the_other_team(
        TrailOwner trailOwner,
        DeathReason deathReason
    )
    {
        var victim = trailOwner == TrailOwner.Teammate ? Teammate : Enemy;
        victim.SetInvincible(trailOwner == TrailOwner.InvincibleEnemy);
        WalkTo(victim, Vector2.Zero);

        Local.Position = (victim.Position + victim.PlayerZone!.ZonePoints[0].WithZ(0)) / 2;
        Local.OnContactEnter(victim.TrailCollider);

        Assert.Equal(
            (deathReason, deathReason != DeathReason.none),
            (victim.DeathReason, victim.IsDead)
        );
        Assert.Equal(victim.IsDead ? 1 : 0, Local.KillCount);
    }

    [Fact]
    public void Running_to_a_teammate_turns_the_trail_into_land_that_connects_both_players()
    {
        var (local, mate) = (Local, Teammate);
        var before = local.PlayerZone!.GetMeshArea() + mate.PlayerZone!.GetMeshArea();

        WalkTo(local, mate.Position.XY());

        Assert.Same(local.PlayerZone, mate.PlayerZone);
        Assert.True(local.IsPlayerInZone);
        Assert.InRange(local.PlayerZone!.GetMeshArea(), before + 5, before + 40);
    }

    [Fact]
    public void Enclosing_a_bot_of_the_other_team_kills_it_and_takes_its_land()
    {
        // A colour pump on the way would stop the player.
        foreach (var pump in Scenes.FindComponents<TeamBattleColorPumpItem>())
            pump.Object.Destroy();
        var enemy = Enemy;
        var (home, there) = (Local.Position.XY(), enemy.Position.XY());
        var side = Vector2.Normalize(there - home).Rotated(90) * 9;

        WalkTo(Local, home + side);
        WalkTo(Local, there + side);
        WalkTo(Local, there + Vector2.Normalize(there - home) * 9);
        WalkTo(Local, there - side);
        WalkTo(Local, home - side);
        WalkTo(Local, home);

        Assert.Equal(DeathReason.zone_cut, enemy.DeathReason);
        Assert.True(Local.PlayerZone!.IsPointInside(there));
        Assert.True(Characters.PlayerArea > Characters.EnemyArea);
    }

    [Fact]
    public void A_team_battle_is_won_when_the_other_team_is_dead_even_if_the_player_is_dead_too()
    {
        var finished = 0;
        EventBus.GameFinishedAllModes += _ => finished++;
        Local.Die(killer: Enemy);
        RunFrames(2 * Second);
        Assert.IsType<RevivePopupView>(Ui!.CurrentPopup);

        foreach (var enemy in Characters.Enemies.ToArray())
            enemy.Die();
        Assert.True(TeamMatch.IsWin);
        Assert.Equal(1, TeamBattleController.LocalPlayerScore);
        RunFrames(10 * Second);

        Assert.Equal(
            (1, GameMode.Default),
            (finished, ServiceController.Get<GameManager>().CurrentGameMode)
        );
        Assert.IsNotType<RevivePopupView>(Ui.CurrentPopup);
        Assert.IsType<TeamBattleScreenViewV2>(Ui.CurrentScreen);
    }

    [Fact]
    public void Kills_after_the_end_of_a_team_battle_show_no_text_on_the_screen()
    {
        var textCount = 0;
        ServiceController.Get<FlyingTextController>().FlyingTextTriggered += _ => textCount++;
        TeamMatch.OnLoose("Test", showResult: true);

        Enemy.Die(killer: Local);
        RunFrames();

        Assert.False(ServiceController.Get<GamePlayTextEffectController>().IsShowing);
        RunFrames(Second);
        Assert.Equal(0, textCount);
    }

    [Fact]
    public void Analytics_record_why_the_player_died_and_how_they_killed_bots_in_a_team_battle()
    {
        List<AnalyticsEvent> notes = [];
        ZandorHalvex.EventTracked += notes.Add;

        Enemy.Die(deathReason: DeathReason.hit_trail, killer: Local);
        Local.Die(deathReason: DeathReason.zone_cut, killer: Enemy);

        ZandorHalvex.EventTracked -= notes.Add;
        Assert.Equal(
            [("enemy_killed", "hit_trail", 1), ("player_killed", "zone_cut", 1)],
            from note in notes
            where note.Name.EndsWith("_killed")
            let facts = (IReadOnlyDictionary<string, object>)note.Context!
            select (note.Name, $"{facts["reason"]}", (int)facts["kills"])
        );
    }

    [Fact]
    public void The_settings_stay_open_if_they_are_opened_after_winning_a_team_battle()
    {
        Local.SetMovementEnabled(true, "test");
        Input.FeedStick(Vector2.UnitY);
        RunFrames(Second);
        foreach (var enemy in Characters.Enemies.ToArray())
            enemy.Die();
        RunFrames();
        var place = Local.Position;

        Ui!.OpenPopup<SettingsPopupViewV2>();
        RunFrames(10 * Second);

        Assert.Equal(place, Local.Position);
        Assert.IsType<SettingsPopupViewV2>(Ui.CurrentPopup);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the team loses its last land while the player is dead
    public void A_player_revived_in_a_team_battle_keeps_their_kills_even_if_the_team_lost_all_land(
        bool isTeamLandLost
    )
    {
        Enemy.Die(killer: Local);
        if (isTeamLandLost)
            foreach (var mate in Characters.Players.Where(player => player.IsAI).ToArray())
                mate.Die();
        Local.Die(killer: Enemy);
        RunFrames();
        Assert.Null(Ui!.CurrentPopup); // the revive offer appears a moment later
        var zones = ServiceController.Get<TeamBattleZonesManager>();
        if (isTeamLandLost)
            foreach (var zone in zones.GetZonesFor(Team.Player))
                zone.KillZone(successor: null);
        RunFrames(2 * Second);
        Assert.Equal(isTeamLandLost, zones.GetZoneFor(Team.Player) is null);

        ServiceController.Get<RevivePopupController>().TryToRevive();
        while (Characters.Player is null && !TeamMatch.IsEnded)
            RunFrames();

        Assert.False(TeamMatch.IsEnded);
        Assert.True(Local.IsPlayerInZone);
        Assert.Single(Local.Get<EnemyTrain>()!.Enemies);
        var kills = Assert.Single(Scenes.FindComponents<GameplayKillCountView>());
        Assert.Equal(1, kills.Object.GetInChildren<Counter>()!.Value);
    }
}
