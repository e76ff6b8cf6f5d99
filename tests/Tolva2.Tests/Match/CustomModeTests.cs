using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Tests.Match;

/// <summary>Tests for features that only game modes with their own rules use.</summary>
public sealed class CustomModeTests : SquareArenaTest
{
    [Fact]
    public void A_game_mode_with_its_own_spawn_points_places_one_character_on_each()
    {
        var ring = new SceneObject("Ring").Add(new RingOfSpawnPoints());

        for (var i = 0; i < RingOfSpawnPoints.Count; i++)
            ring.SpawnPlayer(
                new()
                {
                    IsBot = true,
                    UseSpawnDelay = false,
                    UseSpawnChance = false,
                }
            );
        RunFrames(2);

        Assert.Equal(
            RingOfSpawnPoints.Count,
            Zones.GetZones().DistinctBy(zone => zone.Offset).Count()
        );
    }

    [Fact]
    public void The_latest_effect_tints_the_land_and_trail_of_a_character_until_that_effect_ends()
    {
        var (player, land) = AddCharacterWithLand(id: 1, "M -5 -5 H 5 V 5 H -5", position: default);
        var (mud, fire) = (new object(), new object());
        var ownTrail = player.TrailColour;
        land.Color = Palette.PlayerBlue;

        land.ModifyMeshColor(Palette.Gold, mud);
        land.ModifyMeshColor(Palette.Danger, fire);
        Assert.Equal((Palette.Danger, Palette.Danger), (land.LandView.Tint, player.TrailColour));

        land.ModifyMeshColor(null, mud);
        Assert.Equal((Palette.Danger, Palette.Danger), (land.LandView.Tint, player.TrailColour));

        land.ModifyMeshColor(null, fire);
        Assert.Equal((Palette.PlayerBlue, ownTrail), (land.LandView.Tint, player.TrailColour));
    }

    /// <summary>Offers 12 places in a circle, each for one character.</summary>
    sealed class RingOfSpawnPoints : ZoneManager
    {
        public const int Count = 12;

        readonly Queue<Vector2> _free = new(
            Enumerable.Range(0, Count).Select(i => new Vector2(0, 60).Rotated(i * 360f / Count))
        );

        public override Vector2 GetAvailablePosition(float radius, float safeZoneRadius) =>
            _free.TryDequeue(out var place) ? place : Vector2.Zero;
    }
}
