using Tolva2.TeamBattle;
using Tolva2.Tests.Geometry;

namespace Tolva2.Tests.TeamBattle;

/// <summary>What becomes of the land of two teams where it meets.</summary>
public sealed class TeamLandTests : TeamMatchTest
{
    const string Square = "M -10 -10 H 10 V 10 H -10";

    public TeamLandTests()
    {
        Begin();
        foreach (var zone in Zones.GetZones().ToArray())
        {
            Zones.DeregisterZone(zone);
            zone.Object.Destroy();
        }
    }

    static TeamBattleZonesManager Zones => ServiceController.Get<TeamBattleZonesManager>();

    [Theory]
    [InlineData("M 5 -10 H 20 V 10 H 5", new[] { 600f })] // it grows by what is new
    [InlineData("M -20 -2 H 20 V 2 H -20", new[] { 480f })]
    [InlineData("M 12 -10 H 20 V 10 H 12", new[] { 400f, 160f })] // they do not touch, and both stay
    public void Mates_join_their_land(string other, float[] areas)
    {
        var zone = Make(Square, Team.Player);

        zone.MergeZone(Make(other, Team.Player));

        Check(areas, Team.Player);
    }

    [Theory]
    [InlineData("M 0 -20 H 20 V 20 H 0", new[] { 200f })]
    [InlineData("M -2 -20 H 2 V 20 H -2", new[] { 160f, 160f })] // in two
    [InlineData("M -2 -2 H 2 V 2 H -2", new[] { 384f })] // out of the middle
    [InlineData("M -20 -20 H 20 V 20 H -20", new float[0])]
    [InlineData("M 12 -20 H 20 V 20 H 12", new[] { 400f })] // it is not reached
    public void Others_take_what_they_draw_around(string cutter, float[] areas)
    {
        var zone = Make(Square, Team.Player);

        zone.CutZone(Make(cutter, Team.Enemy));

        Check(areas, Team.Player);
    }

    [Fact]
    public void Land_that_meets_itself_stays()
    {
        var zone = Make(Square, Team.Player);

        zone.MergeZone(zone);

        Check([400], Team.Player);
    }

    [Fact]
    public void The_last_land_of_a_team_that_lives_is_never_lost()
    {
        var zone = Make(Square, Team.Player);
        Local.PlayerZone = zone;

        zone.CutZone(Make("M -20 -20 H 20 V 20 H -20", Team.Enemy));

        Check([400], Team.Player);
    }

    [Fact]
    public void Whoever_stands_on_a_piece_goes_with_it()
    {
        var zone = Make(Square, Team.Player);
        (Local.PlayerZone, Mate.PlayerZone) = (zone, zone);
        (Local.Position, Mate.Position) = (new(-6, 0, 0), new(6, 0, 0));

        zone.CutZone(Make("M -2 -20 H 2 V 20 H -2", Team.Enemy));

        Assert.True(Local.PlayerZone!.IsPointInside(new(-6, 0)));
        Assert.True(Mate.PlayerZone!.IsPointInside(new(6, 0)));
    }

    static TeamBattleZone Make(string outline, Team team) =>
        TeamBattleZone.Make(
            Drawn.Land(outline),
            team,
            team == Team.Player ? TeamColor.Red : TeamColor.Blue
        );

    static void Check(float[] areas, Team team)
    {
        var found = Zones.GetZonesFor(team).Select(zone => zone.GetMeshArea()).ToArray();
        Assert.Equal(areas.Length, found.Length);
        foreach (var (expected, area) in areas.Zip(found.OrderDescending()))
            Assert.Equal(expected, area, 1f);
    }
}
