using Tolva2.TeamBattle;
using Tolva2.Tests.Geometry;

namespace Tolva2.Tests.TeamBattle;

/// <summary>Tests for land of the same team or of two teams that overlaps.</summary>
public sealed class TeamLandTests : TeamMatchTest
{
    const string Square = "M -10 -10 H 10 V 10 H -10";

    public TeamLandTests()
    {
        JoinTeamAndStartMatch();
        foreach (var zone in Zones.GetZones().ToArray())
        {
            Zones.DeregisterZone(zone);
            zone.Object.Destroy();
        }
    }

    static TeamBattleZonesManager Zones => ServiceController.Get<TeamBattleZonesManager>();

    [Theory]
    [InlineData("M 5 -10 H 20 V 10 H 5", new[] { 600f })] // only the part outside the old land adds to the area
    [InlineData("M -20 -2 H 20 V 2 H -20", new[] { 480f })]
    [InlineData("M 12 -10 H 20 V 10 H 12", new[] { 400f, 160f })] // they do not touch, so they stay separate
    public void Two_pieces_of_land_of_the_same_team_merge_if_they_overlap(
        string otherLandPath,
        float[] expectedAreas
    )
    {
        var zone = MakeLand(Square, Team.Player);

        zone.MergeZone(MakeLand(otherLandPath, Team.Player));

        AssertLandAreas(expectedAreas, Team.Player);
    }

    [Theory]
    [InlineData("M 0 -20 H 20 V 20 H 0", new[] { 200f })]
    [InlineData("M -2 -20 H 2 V 20 H -2", new[] { 160f, 160f })] // cuts the land into two pieces
    [InlineData("M -2 -2 H 2 V 2 H -2", new[] { 384f })] // leaves a hole in the middle
    [InlineData("M -20 -20 H 20 V 20 H -20", new float[0])]
    [InlineData("M 12 -20 H 20 V 20 H 12", new[] { 400f })] // does not touch the land
    public void A_team_loses_exactly_the_land_that_the_other_team_covers(
        string enemyLandPath,
        float[] expectedAreas
    )
    {
        var zone = MakeLand(Square, Team.Player);

        zone.CutZone(MakeLand(enemyLandPath, Team.Enemy));

        AssertLandAreas(expectedAreas, Team.Player);
    }

    [Fact]
    public void Merging_a_piece_of_team_land_with_itself_does_not_remove_it()
    {
        var zone = MakeLand(Square, Team.Player);

        zone.MergeZone(zone);

        AssertLandAreas([400], Team.Player);
    }

    [Fact]
    public void A_team_with_a_living_player_never_loses_its_last_piece_of_land()
    {
        var zone = MakeLand(Square, Team.Player);
        Local.PlayerZone = zone;

        zone.CutZone(MakeLand("M -20 -20 H 20 V 20 H -20", Team.Enemy));

        AssertLandAreas([400], Team.Player);
    }

    [Fact]
    public void When_team_land_is_cut_in_two_each_player_owns_the_piece_they_stand_on()
    {
        var zone = MakeLand(Square, Team.Player);
        (Local.PlayerZone, Teammate.PlayerZone) = (zone, zone);
        (Local.Position, Teammate.Position) = (new(-6, 0, 0), new(6, 0, 0));

        zone.CutZone(MakeLand("M -2 -20 H 2 V 20 H -2", Team.Enemy));

        Assert.True(Local.PlayerZone!.IsPointInside(new(-6, 0)));
        Assert.True(Teammate.PlayerZone!.IsPointInside(new(6, 0)));
    }

    static TeamBattleZone MakeLand(string landPath, Team team) =>
        TeamBattleZone.Make(
            TestShapes.Land(landPath),
            team,
            team == Team.Player ? TeamColor.Red : TeamColor.Blue
        );

    static void AssertLandAreas(float[] expectedAreas, Team team)
    {
        var found = Zones.GetZonesFor(team).Select(zone => zone.GetMeshArea()).ToArray();
        Assert.Equal(expectedAreas.Length, found.Length);
        foreach (var (expected, area) in expectedAreas.Zip(found.OrderDescending()))
            Assert.Equal(expected, area, 1f);
    }
}
