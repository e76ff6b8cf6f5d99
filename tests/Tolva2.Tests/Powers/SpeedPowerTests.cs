using Tolva2.Characters;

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
}
