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
    public TeamMatchTests() => Begin();

    public enum Other
    {
        Myself,
        Mate,
        Enemy,
        InvincibleEnemy,
    }

    [Theory]
    [InlineData(Other.Mate, DeathReason.none)]
    [InlineData(Other.Enemy, DeathReason.hit_trail)]
    [InlineData(Other.InvincibleEnemy, DeathReason.none)]
    public void Only_the_trails_of_the_others_can_be_cut(Other other, DeathReason reason)
    {
        var victim = other == Other.Mate ? Mate : Enemy;
        victim.SetInvincible(other == Other.InvincibleEnemy);
        Walk(victim, Vector2.Zero);

        Local.Position = (victim.Position + victim.PlayerZone!.ZonePoints[0].WithZ(0)) / 2;
        Local.OnContactEnter(victim.TrailCollider);

        Assert.Equal((reason, reason != DeathReason.none), (victim.DeathReason, victim.IsDead));
        Assert.Equal(victim.IsDead ? 1 : 0, Local.KillCount);
    }

    [Fact]
    public void The_way_to_a_mate_becomes_land_and_makes_one_of_two()
    {
        var (local, mate) = (Local, Mate);
        var before = local.PlayerZone!.GetMeshArea() + mate.PlayerZone!.GetMeshArea();

        Walk(local, mate.Position.XY());

        Assert.Same(local.PlayerZone, mate.PlayerZone);
        Assert.True(local.IsPlayerInZone);
        Assert.InRange(local.PlayerZone!.GetMeshArea(), before + 5, before + 40);
    }

    [Fact]
    public void A_loop_takes_land_from_the_others_and_kills_who_stands_there()
    {
        // Wherever they stand, none is on the way.
        foreach (var pump in Scenes.FindComponents<TeamBattleColorPumpItem>())
            pump.Object.Destroy();
        var enemy = Enemy;
        var (home, there) = (Local.Position.XY(), enemy.Position.XY());
        var side = Vector2.Normalize(there - home).Rotated(90) * 9;

        Walk(Local, home + side);
        Walk(Local, there + side);
        Walk(Local, there + Vector2.Normalize(there - home) * 9);
        Walk(Local, there - side);
        Walk(Local, home - side);
        Walk(Local, home);

        Assert.Equal(DeathReason.zone_cut, enemy.DeathReason);
        Assert.True(Local.PlayerZone!.IsPointInside(there));
        Assert.True(Characters.PlayerArea > Characters.EnemyArea);
    }

    [Fact]
    public void With_the_last_opponent_the_match_is_won_though_the_player_lies_dead()
    {
        var finished = 0;
        EventBus.GameFinishedAllModes += _ => finished++;
        Local.Die(killer: Enemy);
        RunFrames(2 * Second);
        var offer = Assert.IsType<RevivePopupView>(Ui!.CurrentPopup);
        var killer = offer.Object.GetInChildren<RevivePopupPlayerView>()!;
        Assert.Contains(killer.Object.GetAll<Image>(), part => part.Tint == Enemy.LandColour);

        foreach (var enemy in Characters.Enemies.ToArray())
            enemy.Die();
        Assert.Equal((true, "Win by opponents died"), (TeamMatch.IsWin, TeamMatch.EndReason));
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
    public void The_second_chance_says_that_the_player_crossed_the_own_trail()
    {
        Local.Die(deathReason: DeathReason.hit_own_trail);
        RunFrames(2 * Second);

        var offer = Assert.IsType<RevivePopupView>(Ui!.CurrentPopup);
        var reason = offer
            .Object.GetInChildren<RevivePopupPlayerView>()!
            .Object.GetInChildren<Label>();
        Assert.Equal("You crossed your own trail", reason?.Text);
    }

    [Fact]
    public void Nobody_cheers_over_the_name_of_the_winner()
    {
        var told = 0;
        ServiceController.Get<FlyingTextController>().FlyingTextTriggered += _ => told++;
        TeamMatch.OnLoose("Test", showResult: true);

        Enemy.Die(killer: Local);
        RunFrames();

        Assert.False(ServiceController.Get<GamePlayTextEffectController>().IsShowing);
        RunFrames(Second);
        Assert.Equal(0, told);
    }

    [Fact]
    public void The_notes_tell_of_both_kinds_of_deaths()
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
    public void The_winner_stands_still_and_waits_for_who_opens_the_settings()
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
    [InlineData(true)] // the others have taken everything meanwhile
    public void A_second_chance_brings_the_player_back_with_the_train(bool isLandLost)
    {
        Enemy.Die(killer: Local);
        if (isLandLost)
            foreach (var mate in Characters.Players.Where(player => player.IsAI).ToArray())
                mate.Die();
        Local.Die(killer: Enemy);
        RunFrames();
        Assert.Null(Ui!.CurrentPopup); // one sees first how one died
        var zones = ServiceController.Get<TeamBattleZonesManager>();
        if (isLandLost)
            foreach (var zone in zones.GetZonesFor(Team.Player))
                zone.KillZone(successor: null);
        RunFrames(2 * Second);
        Assert.Equal(isLandLost, zones.GetZoneFor(Team.Player) is null);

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
