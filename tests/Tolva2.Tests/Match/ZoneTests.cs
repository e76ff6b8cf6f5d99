using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Tests.Geometry;

namespace Tolva2.Tests.Match;

/// <summary>Tests for what happens when a character captures land of its neighbour, a square of 10 x 10 units.</summary>
public class ZoneTests : SquareArenaTest
{
    const string Square = "M 0 0 H 10 V 10 H 0";

    readonly Player _owner;
    readonly Player _neighbour;
    readonly Zone _land;
    readonly Zone _neighbourLand;

    public ZoneTests()
    {
        (_owner, _land) = AddCharacterWithLand(id: 2, Square, position: new(5, 5));
        (_neighbour, _neighbourLand) = AddCharacterWithLand(
            id: 1,
            "M 20 0 H 30 V 10 H 20",
            position: new(25, 5)
        );
        RunFrames();
    }

    [Theory]
    [InlineData(3f, true)] // the start of the trail moves by 3 units at most, so the owner survives
    [InlineData(3.1f, false)] // the start of the trail moves too far, so the owner dies
    public void A_character_dies_if_captured_land_moves_the_start_of_its_trail_by_more_than_3_units(
        float depth,
        bool survives
    )
    {
        MoveOwnerOutside(exitPoint: new(10, 5), position: new(12, 30));

        CaptureLandRightOf(x: 10 - depth);

        Assert.Equal(survives, !_owner.IsDead);
        Assert.Equal(100 - depth * 10, _land.GetMeshArea(), 0.01f);
    }

    [Fact]
    public void A_trail_that_was_cut_during_fever_does_not_kill_the_player_after_fever_ends()
    {
        MoveOwnerOutside(exitPoint: new(10, 5), position: new(12, 30));
        _owner.Points.Add(new(9.5f, 5));

        _owner.IsInFever = true;
        CaptureLandRightOf(x: 5);
        _owner.IsInFever = false;
        CaptureLandRightOf(x: 4.9f);

        Assert.False(_owner.IsDead);
    }

    [Theory]
    [InlineData(6, 5, 5, DeathReason.none)]
    [InlineData(4, 5, 5, DeathReason.hit_trail)] // the owner stands on the captured ground
    [InlineData(-1, 5, 5, DeathReason.zone_cut)]
    public void A_character_dies_if_another_one_captures_the_ground_below_it_or_all_of_its_land(
        float capturedFromX,
        float ownerX,
        float ownerY,
        DeathReason reason
    )
    {
        _owner.Position = new(ownerX, ownerY, 0);

        CaptureLandRightOf(capturedFromX);

        Assert.Equal(reason, _owner.DeathReason);
    }

    [Theory]
    [InlineData("M 6 -1 h 24 v 12 h -24", 0.1f)]
    [InlineData("M 1 2 h 4 v 5 h -4", 0.05f)] // completely inside the land
    [InlineData("M -1 -1 h 12 v 12 h -12", 0.25f)] // the whole land
    [InlineData("M 2 -1 h 1 v 12 h -1", 0.025f)] // the strip also cuts off a piece, which is lost but not stolen
    public void The_event_for_land_stolen_by_the_player_contains_the_stolen_share_of_the_arena(
        string paintedPath,
        float percent
    )
    {
        var stolen = 0f;
        EventBus.PaintStolen += (_, part) => stolen += part;

        _neighbour.CutZones(TestShapes.Points(paintedPath));

        Assert.Equal(percent, stolen, 0.001f);
    }

    [Theory]
    [InlineData(12, 5, false, DeathReason.zone_cut)]
    [InlineData(5, 5, false, DeathReason.none)]
    [InlineData(40, 5, false, DeathReason.none)]
    [InlineData(40, 5, true, DeathReason.hit_trail)]
    public void A_closed_trail_loop_kills_every_other_character_that_is_or_has_a_trail_inside_it(
        float neighbourX,
        float neighbourY,
        bool hasTrailThere,
        DeathReason reason
    )
    {
        _neighbour.Position = new(neighbourX, neighbourY, 0);
        if (hasTrailThere)
            _neighbour.Points.AddRange([new(20, 5), new(13, 5)]);

        _land.DrawZone(TestShapes.Points("M 10 2 h 5 v 6 h -5"), _owner);

        Assert.Equal(130, _land.GetMeshArea(), 0.01f);
        Assert.Equal((reason, false), (_neighbour.DeathReason, _owner.IsDead));
    }

    [Fact]
    public void A_player_with_a_fever_power_up_survives_being_enclosed_by_a_trail_loop()
    {
        (_neighbour.Position, _neighbour.IsInFever) = (new(12, 5, 0), true);

        _land.DrawZone(TestShapes.Points("M 10 2 h 5 v 6 h -5"), _owner);

        Assert.False(_neighbour.IsDead);
    }

    [Fact]
    public void A_character_with_a_shield_cannot_lose_all_of_its_land()
    {
        _owner.ShowShield();

        _land.Die();
        Assert.Contains(_land, Zones.GetZones());

        _land.Object.Destroy();
        RunFrames();
        Assert.DoesNotContain(_land, Zones.GetZones());
    }

    [Fact]
    public void Disappearing_land_raises_one_exit_event_for_each_character_on_the_land()
    {
        var left = 0;
        _land.PlayerExitedZone += (_, _) => left++;
        _neighbour.Position = new(5, 5, 0);
        RunFrames(count: 3);
        Assert.True(_neighbour.IsInEnemyZone);

        _land.Die();
        RunFrames(count: 3);

        Assert.Equal((1, false), (left, _neighbour.IsInEnemyZone));
        Assert.Empty(_land.PlayersInZone);
    }

    [Fact]
    public void A_player_who_paints_across_water_keeps_their_land_and_gains_none_on_the_other_shore()
    {
        Arena.SetOutline(TestShapes.Points("M -20 -20 H 40 V 40 H 3 V 0 H 0 V 40 H -20"));
        var (player, land) = AddCharacterWithLand(
            3,
            "M -4 10 H 0 V 14 H -4",
            position: new(-2, 12)
        );
        RunFrames();

        player.DrawGivenShape(
            Circles.MakeOutline(new(5, 12), 8),
            showFlyingText: false,
            killPlayersInsideCreatedZone: false
        );

        Assert.True(land.IsPointInside(new(-3, 12)));
        Assert.False(land.IsPointInside(new(8, 12)));
    }

    void MoveOwnerOutside(Vector2 exitPoint, Vector2 position)
    {
        _land.SetPlayerExitPosition(exitPoint);
        _owner.Position = position.WithZ(0);
    }

    /// <summary>Extends the neighbour's land to the left until it covers everything to the right of x.</summary>
    void CaptureLandRightOf(float x)
    {
        _neighbourLand.GenerateZoneMesh([new(x, -1), new(30, -1), new(30, 11), new(x, 11)]);
        _land.TryCutIfIntersectZoneExists(_neighbourLand, null, isCustomZone: false);
    }
}
