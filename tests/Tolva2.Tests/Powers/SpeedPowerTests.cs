using Tolva2.Characters;

namespace Tolva2.Tests.Powers;

public sealed class SpeedPowerTests : PowerTest
{
    [Theory]
    [InlineData(1, 1.35f)]
    [InlineData(20, 1.5f)]
    public void A_sprinter_is_faster_until_its_power_ends(int level, float factor)
    {
        var speed = Local.SpeedModel.GetLinearSpeed();
        var powers = Give(Local, level, PowerType.Sprinter);

        powers.Activate();
        RunFrames(Second);
        Assert.Equal(speed * factor, Local.SpeedModel.GetLinearSpeed(), 0.01f);

        RunFrames(Duration * Second);
        Assert.Equal((false, speed), (powers.IsActive, Local.SpeedModel.GetLinearSpeed()));
    }
}
