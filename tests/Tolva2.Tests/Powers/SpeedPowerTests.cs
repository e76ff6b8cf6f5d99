using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Powers;
using Tolva2.Tests.Geometry;
using Tolva2.Ui;

namespace Tolva2.Tests.Powers;

public sealed class SpeedPowerTests : PowerTest
{
    [Theory]
    [InlineData(1, 1.35f)]
    [InlineData(20, 1.5f)]
    public void The_Sprinter_power_makes_a_character_35_to_50_percent_faster_until_it_ends(
        int level,
        float speedFactor
    )
    {
        var speed = Local.SpeedModel.GetLinearSpeed();
        var powers = GivePowers(Local, level, PowerType.Sprinter);

        powers.Activate();
        RunFrames(Second);
        Assert.Equal(speed * speedFactor, Local.SpeedModel.GetLinearSpeed(), 0.01f);

        RunFrames(Duration * Second);
        Assert.Equal((false, speed), (powers.IsActive, Local.SpeedModel.GetLinearSpeed()));
    }

    [Fact]
    public void Stars_of_a_character_that_is_faster_on_land_have_the_colour_of_the_land_across_a_border()
    {
        var (x, y) = (Home.X, Home.Y);
        Local.PlayerZone!.GenerateZoneMesh(
            TestShapes.Points($"M {x - 5} {y - 5} H {x} V {y + 5} H {x - 5}"),
            checkOverflow: false
        );
        Bot.PlayerZone!.GenerateZoneMesh(
            TestShapes.Points($"M {x} {y - 5} H {x + 5} V {y + 5} H {x}"),
            checkOverflow: false
        );
        PlaceAt(Local, new(x - 3, y));
        RunFrames(2);
        GivePowers(Local, 1, PowerType.FasterInPaintedTerritory).Activate();
        RunFrames();
        var container = Local.Get<CharacterController>()!.EffectsContainer;
        var stars = Scenes
            .FindComponents<ParticleEmitter>()
            .Single(emitter => emitter.Loops && emitter.Object.Parent?.Parent == container);
        Assert.Equal(GetStarColour(Local), stars.RandomStartColours?.Evaluate(0));

        WalkTo(Local, new(x + 3, y));

        Assert.Equal(GetStarColour(Bot), stars.RandomStartColours?.Evaluate(0));

        static Colour GetStarColour(Player owner) => owner.LandColour.Lighter(0.3f);
    }
}
