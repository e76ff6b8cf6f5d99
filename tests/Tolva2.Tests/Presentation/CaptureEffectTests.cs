using Tolva2.Geometry;
using Tolva2.Presentation;

namespace Tolva2.Tests.Presentation;

public sealed class CaptureEffectTests : RunningMatchTest
{
    /// <summary>area is in square units. effectIndex is 0 for the smallest effect and 3 for the largest one.</summary>
    [Theory]
    [InlineData(0.5f, 0)]
    [InlineData(20, 1)]
    [InlineData(300, 2)]
    [InlineData(600, 3)]
    public void Winning_more_land_at_once_plays_a_larger_particle_effect(
        float area,
        int effectIndex
    )
    {
        RunFrames(5);
        var land = Local.PlayerZone!;
        var right = land.ZonePoints.MaxBy(point => point.X);
        var height = MathF.Min(2, area);
        RunFrames();

        land.AddLand(
            [
                right - new Vector2(0.3f, 0),
                right - new Vector2(0.3f, height),
                right + new Vector2(area / height, -height),
                right + new Vector2(area / height, 0),
            ],
            clipsToArena: false
        );
        RunFrames(2);

        var bursts = Local
            .Object.GetAll<PlayerVfxInstanceView>()
            .FindAll(effect => effect.Object.Name == "Closing");
        Assert.Equal([effectIndex], Enumerable.Range(0, 4).Where(i => bursts[i].IsPlaying));
    }

    /// <summary>The land in its old colour lies on top of the new one until it has vanished.</summary>
    [Fact]
    public void Land_taken_by_killing_a_bot_changes_to_the_colour_of_the_player_at_5_units_per_second()
    {
        var beside = Local.Position.XY() + new Vector2(12, 0);
        Bot.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(beside, 12), checkOverflow: false);
        Bot.Hit(Local);
        RunFrames(2);
        var former = Assert.Single(Scenes.FindComponents<ZoneTransitionVfxElement>());
        Assert.True(former.Object.IsActive);

        // The farthest point of the land is 24 units away.
        RunFrames(4 * Second);
        Assert.True(former.Object.IsActive);
        RunFrames(Second);
        Assert.False(former.Object.IsActive);
    }

    /// <summary>The effect shows the land that was won last. This must be the new land, not that of an earlier capture.</summary>
    [Fact]
    public void Killing_a_bot_while_outside_own_land_animates_the_land_won_along_the_trail()
    {
        Local.SetInvincible(true);
        Input.FeedStick(Vector2.UnitX);
        RunFrames(2 * Second);
        Assert.False(Local.IsPlayerInZone);
        var outside = Local.Position.XY() - new Vector2(3, 0);

        Bot.Hit(Local);

        Assert.True(
            MeshUtils.IsPointInside(outside, Local.PlayerZone!.WonLandView.Polygon.Outline)
        );
    }
}
