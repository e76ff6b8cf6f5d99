using Tolva2.Match;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Match;

public sealed class SpeedTests : GameTest
{
    readonly PlayerSpeedModel _speed = new(baseLinearSpeed: 10, baseAngularSpeed: 8);

    [Fact]
    public void A_slowdown_cancelled_after_one_second_of_fading_in_fades_out_in_one_second()
    {
        var slow = _speed.AddMultiplier(0.5f, 0.5f, smoothDuration: 3);
        RunFrames(Second);

        _speed.RemoveMultiplier(slow, smoothDuration: 5);
        RunFrames(Second - 2);
        Assert.True(_speed.HasMultiplier(slow));
        RunFrames(4);

        Assert.False(_speed.HasMultiplier(slow));
        Assert.Equal((10, 8), (_speed.GetLinearSpeed(), _speed.GetAngularSpeed()));
    }

    [Fact]
    public void The_speed_of_a_character_is_its_base_speed_times_all_its_current_multipliers()
    {
        var fast = _speed.AddMultiplier(1.25f, 1);
        _speed.AddMultiplier(0.75f, 1);
        RunFrames();
        Assert.Equal(9.375f, _speed.GetLinearSpeed());

        _speed.RemoveMultiplier(fast, smoothDuration: 1);
        RunFrames(5);
        _speed.UpdateMultiplier(fast, 2, 1);
        RunFrames(2 * Second);

        Assert.Equal(15, _speed.GetLinearSpeed());
    }
}
