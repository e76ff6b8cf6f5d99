using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Geometry;
using Tolva2.Match;
using Tolva2.Powers;

namespace Tolva2.Tests.Powers;

/// <summary>What powers win for their owner, and what they leave in the arena.</summary>
public sealed class PaintPowerTests : PowerTest
{
    const int Highest = 20;

    /// <summary>In square units; its own land is a disc with a radius of 1, and a power begins on it.</summary>
    [Theory]
    [InlineData(PowerType.PaintCircle, 1, 75)] // a radius of 5, without the disc below it
    [InlineData(PowerType.PaintCircle, Highest, 151)]
    [InlineData(PowerType.ExpandingPaint, 1, 110)]
    [InlineData(PowerType.ExpandingPaint, Highest, 198)]
    [InlineData(PowerType.PaintCone, 1, 30)]
    [InlineData(PowerType.PaintCone, Highest, 46)]
    [InlineData(PowerType.PaintHose, 1, 18)]
    [InlineData(PowerType.PaintHose, Highest, 28)]
    [InlineData(PowerType.PaintBowling, 1, 87)]
    [InlineData(PowerType.PaintBowling, Highest, 140)]
    [InlineData(PowerType.TrailPulse, 1, 0)] // it is at home
    public void Land_that_is_won(PowerType power, int level, float gain)
    {
        Local.PlayerZone!.GenerateZoneMesh(Circles.MakeOutline(Home, 1), checkOverflow: false);
        var before = Local.PlayerZone.GetMeshArea();

        Give(Local, level, power).Activate();
        RunFrames((Duration + 1) * Second);

        Assert.Equal(gain, Local.PlayerZone.GetMeshArea() - before, gain * 0.05f + 0.1f);
    }

    [Fact]
    public void A_pulse_brings_home_whoever_is_on_the_way()
    {
        WalkTo(Local, Home + new Vector2(0, 14));
        Assert.False(Local.IsPlayerInZone);

        Give(Local, 1, PowerType.TrailPulse).Activate();
        RunFrames(Duration * Second / 2);

        Assert.True(Local.PlayerZone!.IsPointInside(Home + new Vector2(2.5f, 14)));
        Assert.Empty(Local.Points);
    }

    [Theory]
    [InlineData(PowerType.PaintCircle)]
    [InlineData(PowerType.PaintBowling)]
    [InlineData(PowerType.TrailPulse)]
    public void A_trail_along_the_beach_leads_home_too(PowerType power)
    {
        const float Coast = 3;
        const float Beach = Coast + 0.6f;
        var (left, right) = (Home - new Vector2(20), Home + new Vector2(20, Coast));
        ServiceController
            .Get<PlaygroundView>()
            .SetOutline([left, new(right.X, left.Y), right, new(left.X, right.Y)]);
        WalkTo(Local, Home + new Vector2(0, Beach));
        WalkTo(Local, Home + new Vector2(14, Beach));

        Give(Local, 1, power).Activate();
        RunFrames((Duration + 1) * Second);

        Assert.True(Local.PlayerZone!.IsPointInside(Home));
        Assert.True(Local.PlayerZone.IsPointInside(Home + new Vector2(14, Coast - 0.5f)));
        Assert.True(Local.PlayerZone.IsPointInside(Home + new Vector2(7, Beach)));
        Assert.True(Local.IsPlayerInZone);
    }

    [Fact]
    public void A_disc_ends_with_its_owner_also_where_that_comes_back()
    {
        Give(Local, 1, PowerType.ExpandingPaint).Activate();
        RunFrames(Second / 2);
        Assert.NotEmpty(Marks());

        Local.Die();
        Local.Respawn();
        RunFrames();

        Assert.Empty(Marks());

        static List<ColoredAreaOfEffectView> Marks() =>
            Scenes
                .FindComponents<ColoredAreaOfEffectView>()
                .FindAll(mark => mark.Object.Name.StartsWith("Ground"));
    }

    [Fact]
    public void Rocks_stop_others()
    {
        Bot.SetInvincible(true);
        var powers = Give(Bot, 1, PowerType.RockTail);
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
    [InlineData(PowerType.Sprinter, true)] // the own rocks let it go
    public void A_ball_bursts_at_the_rocks_of_others(PowerType ofBot, bool passes)
    {
        Bot.Object.DegreesAboutZ = 0;
        Give(Bot, 1, ofBot).Activate();
        RunFrames(Second / 2);
        var end = Vector2.Zero;

        PlaceAt(Local, BotHome + new Vector2(-5, -3));
        Local.Object.DegreesAboutZ = -90;
        Give(Local, 1, PowerType.RockTail, PowerType.PaintBowling).Activate();
        Scenes.FindComponents<PaintBall>().Single().Stopped += (_, place) => end = place;
        RunFrames(Second);

        Assert.Equal(passes, end.X > BotHome.X);
    }

    [Fact]
    public void Mines_paint_for_their_owner_and_kill_others()
    {
        Give(Local, 1, PowerType.PaintMines).Activate();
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
    public void Nothing_burns_where_its_owner_died()
    {
        Give(Local, Highest, PowerType.FireTail).Activate();
        RunFrames(Second);
        Assert.NotEmpty(Fires());

        Local.Die();
        RunFrames(Second);
        Assert.Empty(Fires());

        static List<PowerKillerCollider> Fires() =>
            Scenes.FindComponents<PowerKillerCollider>().FindAll(fire => fire.Object.IsActive);
    }
}
