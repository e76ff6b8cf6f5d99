using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Tests.Match;

namespace Tolva2.Tests.Presentation;

public sealed class MatchEffectTests : SquareArenaTest
{
    public MatchEffectTests() =>
        StartServices(
            ServiceControllerIds.SceneTeamBattle,
            [new SceneObject("Camera").Add(new MainCameraController()), .. MatchView.MakeServices()]
        );

    [Fact]
    public void A_death_bursts_where_it_happens_and_is_put_away_after()
    {
        var victim = Enter(2, "M 20 20 H 30 V 30 H 20", new(25, 25));
        var killer = Enter(3, "M -30 20 H -20 V 30 H -30", new(-25, 25));
        RunFrames(3);

        var (death, cut) = (victim.Position, killer.Position);
        victim.Hit(killer);
        RunFrames(2);

        Assert.Equal([cut, death], Bursts().Select(burst => burst.Position).OrderBy(p => p.X));
        RunFrames(120);
        Assert.Empty(Bursts());
    }

    [Fact]
    public void Whoever_only_makes_room_does_not_burst()
    {
        Enter(2, "M 20 20 H 30 V 30 H 20", new(25, 25));
        RunFrames(3);

        Characters.CleanSafeZone(new(25, 25), radius: 3);
        RunFrames(2);

        Assert.Empty(Characters.Players);
        Assert.Empty(Bursts());
    }

    /// <summary>What flies up behind it has the colour of that land.</summary>
    [Fact]
    public void Whoever_slips_over_a_border_and_back_is_in_the_first_land_again()
    {
        var (player, _) = AddCharacterWithLand(2, "M -50 0 H -40 V 10 H -50", new(-45, 5));
        var (_, left) = AddCharacterWithLand(3, "M 0 0 H 20 V 20 H 0", new(2, 2));
        var (_, right) = AddCharacterWithLand(4, "M 20 0 H 40 V 20 H 20", new(38, 2));

        Zone?[] lands = [.. new[] { 15, 19.9f, 15 }.Select(LandAt)];

        Assert.Equal([left, right, left], lands);

        Zone? LandAt(float x)
        {
            player.Position = new(x, 10, 0);
            RunFrames(2);
            return player.CurrentZone;
        }
    }

    [Fact]
    public void The_crown_goes_to_whoever_leads_but_not_in_the_first_seconds()
    {
        var king = Enter(2, "M 20 20 H 40 V 40 H 20", new(25, 25));
        king.SetKing(true);
        var bearer = king.Get<CrownController>()!;

        RunFrames(120);
        Assert.False(bearer.IsCrowned);
        RunFrames(90);
        Assert.True(bearer.IsCrowned);

        king.SetKing(false);
        RunFrames(2);
        Assert.False(bearer.IsCrowned);
        RunFrames(90);
        Assert.Empty(Scenes.FindComponents<CrownView>());
    }

    static Player Enter(int id, string land, Vector2 at)
    {
        var (player, _) = AddCharacterWithLand(id, land, at);
        ServiceController.Get<MatchView>().Show(player);
        return player;
    }

    static List<PlayerVfxInstanceView> Bursts() =>
        Scenes
            .FindComponents<PlayerVfxInstanceView>()
            .FindAll(effect => effect.Object.Parent?.Get<PlayerParticlesManager>() is not null);
}
