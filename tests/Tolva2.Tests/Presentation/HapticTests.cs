using Tolva2.Audio;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Presentation;

public class HapticTests : GameTest
{
    readonly HapticController _haptics = new();

    public HapticTests()
    {
        _haptics.OnServiceInitialize();
        Input.FeedStick(Vector2.UnitX);
    }

    [Fact]
    public void A_kill_makes_the_gamepad_vibrate_more_strongly_than_running_over_land_of_others()
    {
        var hum = GetVibrationAfter(() => _haptics.Play(HapticGroups.MoveThroughZone));
        var kill = GetVibrationAfter(() => _haptics.Play(HapticGroups.Kill));
        RunFrames(30);
        var humAgain = Rumble.Strength;
        var home = GetVibrationAfter(() => _haptics.Stop(HapticGroups.MoveThroughZone));

        Assert.True(kill.Length() > hum.Length() && hum.Length() > 0);
        Assert.Equal(hum, humAgain);
        Assert.Equal(Vector2.Zero, home);
    }

    [Fact]
    public void A_gamepad_that_was_not_used_for_10_seconds_does_not_vibrate()
    {
        Input.FeedStick(Vector2.Zero);
        RunFrames(660);

        Assert.Equal(Vector2.Zero, GetVibrationAfter(() => _haptics.Play(HapticGroups.Die)));
    }

    [Fact]
    public void Switching_vibration_off_in_the_settings_stops_the_gamepad_from_vibrating_at_once()
    {
        _haptics.Play(HapticGroups.Fever);
        RunFrames();
        _haptics.SetEnabled(false);

        Assert.Equal(Vector2.Zero, Rumble.Strength);
        Assert.Equal(Vector2.Zero, GetVibrationAfter(() => _haptics.Play(HapticGroups.Die)));
    }

    Vector2 GetVibrationAfter(Action action)
    {
        action();
        RunFrames();
        return Rumble.Strength;
    }
}
