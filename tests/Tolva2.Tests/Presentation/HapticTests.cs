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
    public void A_kill_is_felt_above_the_hum_of_foreign_land()
    {
        var hum = FeelAfter(() => _haptics.Play(HapticGroups.MoveThroughZone));
        var kill = FeelAfter(() => _haptics.Play(HapticGroups.Kill));
        RunFrames(30);
        var humAgain = Rumble.Strength;
        var home = FeelAfter(() => _haptics.Stop(HapticGroups.MoveThroughZone));

        Assert.True(kill.Length() > hum.Length() && hum.Length() > 0);
        Assert.Equal(hum, humAgain);
        Assert.Equal(Vector2.Zero, home);
    }

    [Fact]
    public void A_pad_that_nobody_holds_stays_quiet()
    {
        Input.FeedStick(Vector2.Zero);
        RunFrames(660);

        Assert.Equal(Vector2.Zero, FeelAfter(() => _haptics.Play(HapticGroups.Die)));
    }

    [Fact]
    public void Who_wants_no_vibration_feels_none()
    {
        _haptics.Play(HapticGroups.Fever);
        RunFrames();
        _haptics.SetEnabled(false);

        Assert.Equal(Vector2.Zero, Rumble.Strength);
        Assert.Equal(Vector2.Zero, FeelAfter(() => _haptics.Play(HapticGroups.Die)));
    }

    Vector2 FeelAfter(Action happens)
    {
        happens();
        RunFrames();
        return Rumble.Strength;
    }
}
