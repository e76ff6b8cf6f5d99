using Tolva2.Stage;

namespace Tolva2.Tests.Engine;

public class FramePacingTests : EngineTest
{
    [Theory]
    [InlineData(59.94, 2, 4, 59.94)]
    [InlineData(75, 2, 4, 75)]
    [InlineData(144, 2, 4, 144)]
    [InlineData(240, 2, 4, 120)] // shows a new frame at every second refresh
    [InlineData(144, 6, 9, 72)] // too slow for a new frame at every refresh
    public void Every_frame_stays_on_screen_equally_long_at_any_refresh_rate(
        double refreshRate,
        double minFrameMilliseconds,
        double maxFrameMilliseconds,
        double expectedFrameRate
    )
    {
        var (pictures, uneven) = new SimulatedMonitor(
            refreshRate,
            (minFrameMilliseconds, maxFrameMilliseconds)
        ).CountPictures(maxFramesPerSecond: 144);
        Assert.Equal(expectedFrameRate, pictures, tolerance: 0.5);
        Assert.InRange(uneven, 0, 0.2);
    }

    [Theory]
    [InlineData(17, 21, true, 50, 55)] // too slow for 60, but waiting for VSync would lower it to 30
    [InlineData(2, 4, false, 55, 75)] // without VSync, the game must still limit its frame rate
    public void The_frame_rate_stays_near_the_refresh_rate_on_a_slightly_slow_machine_or_without_vsync(
        double minFrameMilliseconds,
        double maxFrameMilliseconds,
        bool supportsVSync,
        double minFrameRate,
        double maxFrameRate
    )
    {
        var screen = new SimulatedMonitor(60, (minFrameMilliseconds, maxFrameMilliseconds))
        {
            SupportsVSync = supportsVSync,
        };
        Assert.InRange(
            screen.CountPictures(maxFramesPerSecond: 144).PerSecond,
            minFrameRate,
            maxFrameRate
        );
    }
}
