using Tolva2.ArenaItems;
using Tolva2.Tests.Match;

namespace Tolva2.Tests.ArenaItems;

public sealed class ZoneUtilitiesTests : SquareArenaTest
{
    [Fact]
    public void A_circular_attack_by_the_player_takes_land_from_others_but_none_from_the_player()
    {
        var (player, own) = AddCharacterWithLand(1, "M -20 -20 H 20 V 20 H -20", new(0, 0));
        var (_, other) = AddCharacterWithLand(2, "M -20 -20 H 20 V 20 H -20", new(40, 0));
        RunFrames(2);
        var centre = new SceneObject("Centre") { Position = new(25, 0, 0) };
        var before = (Own: own.GetMeshArea(), Other: other.GetMeshArea());

        Assert.False(ZoneUtilities.CutCircleZone(player, centre, radius: 0));
        ExpectError("CutCircleZone");
        Assert.Equal(before, (own.GetMeshArea(), other.GetMeshArea()));

        Assert.True(ZoneUtilities.CutCircleZone(player, centre, radius: 8));
        Assert.Equal(before.Own, own.GetMeshArea());
        Assert.True(other.GetMeshArea() < before.Other);

        Assert.True(
            ZoneUtilities.CreateCircleZone(
                player,
                centre,
                radius: 8,
                updatePercent: true,
                killPlayersInsideCreatedZone: false
            )
        );
        Assert.True(own.GetMeshArea() > before.Own);
    }

    [Fact]
    public void An_object_keeps_its_size_after_two_overlapping_punch_animations()
    {
        var thing = new SceneObject("Card") { LocalScale = new(2) };

        VFXUtilities.PlayPunchScale(thing, 0.5f, 0.4f);
        RunFrames(10);
        Assert.NotEqual(new(2), thing.LocalScale);
        VFXUtilities.PlayPunchScale(thing, 0.5f, 0.4f);
        RunFrames(60);

        Assert.Equal(new(2), thing.LocalScale);
    }
}
