using Tolva2.Debugging;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Debugging;

public sealed class FpsCounterTests : EngineTest
{
    [Fact]
    public void The_FPS_counter_lists_its_last_three_averages_with_the_newest_first()
    {
        TolvaFPSCounter.Create();
        var counter = Scenes.FindComponent<TolvaFPSCounter>()!;

        foreach (var rate in (ReadOnlySpan<int>)[50, 40])
        {
            RunFrames(3 * rate + 1, frameSeconds: 1f / rate);
            Assert.Equal(rate, counter.AverageFPS, tolerance: 0.5f);
            counter.ResetAverageFPS();
        }

        Assert.Equal([40, 50, 0], counter.AverageFPSBeforeResets.Select(fps => MathF.Round(fps)));
        TolvaFPSCounter.Remove();
        Assert.False(TolvaFPSCounter.Exists);
    }
}
