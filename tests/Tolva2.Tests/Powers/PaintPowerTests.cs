using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

/// <summary>Tests for powers that win land or put objects into the arena.</summary>
public sealed class PaintPowerTests : PowerTest
{
    const int MaxPowerLevel = 20;

    /// <summary>
    /// landGain is in square units. The player's land is a disc with a radius of 1, from which each power starts.
    /// </summary>
    [Theory]
    [InlineData(PowerType.PaintCircle, 1, 75)] // a circle with a radius of 5, minus the land below it
    [InlineData(PowerType.PaintCircle, MaxPowerLevel, 151)]
    [InlineData(PowerType.ExpandingPaint, 1, 110)]
    [InlineData(PowerType.ExpandingPaint, MaxPowerLevel, 198)]
    [InlineData(PowerType.PaintCone, 1, 30)]
    [InlineData(PowerType.PaintCone, MaxPowerLevel, 46)]
    [InlineData(PowerType.PaintHose, 1, 18)]
    [InlineData(PowerType.PaintHose, MaxPowerLevel, 28)]
    [InlineData(PowerType.PaintBowling, 1, 87)]
    [InlineData(PowerType.PaintBowling, MaxPowerLevel, 140)]
    [InlineData(PowerType.TrailPulse, 1, 0)] // the owner is at home and has no trail that could become land
    public void Each_paint_power_wins_a_fixed_area_of_land_that_is_larger_at_higher_levels(
        PowerType power,
        int level,
        float landGain
    )
    {
        Local.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(Home, 1), checkOverflow: false);
        var before = Local.PlayerZone.GetMeshArea();

        GivePowers(Local, level, power).Activate();
        RunFrames((Duration + 1) * Second);

        Assert.Equal(landGain, Local.PlayerZone.GetMeshArea() - before, landGain * 0.05f + 0.1f);
    }

    [Fact]
    public void The_Trail_Pulse_power_turns_the_trail_into_land_before_the_player_returns_home()
    {
        WalkTo(Local, Home + new Vector2(0, 14));
        Assert.False(Local.IsPlayerInZone);

        GivePowers(Local, 1, PowerType.TrailPulse).Activate();
        RunFrames(Duration * Second / 2);

        Assert.True(Local.PlayerZone!.IsPointInside(Home + new Vector2(2.5f, 14)));
        Assert.Empty(Local.Points);
    }

    [Theory]
    [InlineData(PowerType.PaintCircle)]
    [InlineData(PowerType.PaintBowling)]
    [InlineData(PowerType.TrailPulse)]
    public void Land_painted_by_a_power_joins_the_land_of_its_owner_even_if_the_trail_runs_along_a_beach(
        PowerType power
    )
    {
        const float Coast = 3;
        const float Beach = Coast + 0.6f;
        var (left, right) = (Home - new Vector2(20), Home + new Vector2(20, Coast));
        ServiceController
            .Get<PlaygroundView>()
            .SetOutline([left, new(right.X, left.Y), right, new(left.X, right.Y)]);
        WalkTo(Local, Home + new Vector2(0, Beach));
        WalkTo(Local, Home + new Vector2(14, Beach));

        GivePowers(Local, 1, power).Activate();
        RunFrames((Duration + 1) * Second);

        Assert.True(Local.PlayerZone!.IsPointInside(Home));
        Assert.True(Local.PlayerZone.IsPointInside(Home + new Vector2(14, Coast - 0.5f)));
        Assert.True(Local.PlayerZone.IsPointInside(Home + new Vector2(7, Beach)));
        Assert.True(Local.IsPlayerInZone);
    }

    [Fact]
    public void Expanding_paint_stops_when_its_owner_dies_even_if_they_revive_at_once()
    {
        GivePowers(Local, 1, PowerType.ExpandingPaint).Activate();
        RunFrames(Second / 2);

        Local.Die();
        Local.Respawn();
        var land = Local.PlayerZone!.GetMeshArea();
        RunFrames((Duration + 1) * Second);

        Assert.Equal(land, Local.PlayerZone.GetMeshArea());
    }

    [Fact]
    public void The_player_cannot_walk_through_the_rock_tail_of_a_bot()
    {
        Bot.SetInvincible(true);
        var powers = GivePowers(Bot, 1, PowerType.RockTail);
        WalkTo(Bot, BotHome + new Vector2(0, 12));
        powers.Activate();
        RunFrames(Second / 2);

        PlaceAt(Local, BotHome + new Vector2(-3, 9));
        Input.FeedStick(Vector2.UnitX);
        Release(Local);
        RunFrames(Second);

        Assert.InRange(Local.Position.X, BotHome.X - 2.5f, BotHome.X - 1);
    }

    [Theory]
    [InlineData(PowerType.RockTail, false)]
    [InlineData(PowerType.Sprinter, true)] // the ball rolls through the rock tail of its own owner
    public void A_paint_ball_is_stopped_by_the_rock_tail_of_a_bot_but_not_by_that_of_its_owner(
        PowerType botPower,
        bool rollsThrough
    )
    {
        Bot.Object.DegreesAboutZ = 0;
        GivePowers(Bot, 1, botPower).Activate();
        RunFrames(Second / 2);
        var end = Vector2.Zero;

        PlaceAt(Local, BotHome + new Vector2(-5, -3));
        Local.Object.DegreesAboutZ = -90;
        GivePowers(Local, 1, PowerType.RockTail, PowerType.PaintBowling).Activate();
        Scenes.FindComponents<PaintBall>().Single().Stopped += (_, place) => end = place;
        RunFrames(Second);

        Assert.Equal(rollsThrough, end.X > BotHome.X);
    }

    [Fact]
    public void A_paint_mine_kills_a_bot_that_steps_on_it_and_then_disappears()
    {
        GivePowers(Local, 1, PowerType.PaintMines).Activate();
        RunFrames(2 * Second);
        var mines = Scenes.FindComponents<SpawnablePaintMine>();
        Assert.True(mines.Count > 1);
        var (own, other) = (mines[0].Position.XY(), mines[1].Position.XY());

        PlaceAt(Bot, other);
        PlaceAt(Local, own);
        RunFrames(Second);

        Assert.Equal(DeathReason.paint_mines_power, Bot.DeathReason);
        Assert.Equal(mines.Count - 2, Scenes.FindComponents<SpawnablePaintMine>().Count);
    }

    [Fact]
    public void A_fire_tail_goes_out_when_its_owner_dies()
    {
        GivePowers(Local, MaxPowerLevel, PowerType.FireTail).Activate();
        RunFrames(Second);
        Assert.NotEmpty(FindActiveFires());

        Local.Die();
        RunFrames(Second);
        Assert.Empty(FindActiveFires());

        static List<PowerKillerCollider> FindActiveFires() =>
            Scenes.FindComponents<PowerKillerCollider>().FindAll(fire => fire.Object.IsActive);
    }
}
