/*
 * Runs a simulated monitor at several refresh rates and frame durations, and prints how many
 * pictures a second it showed and how many were uneven.
 */
using Tolva2.Stage;

namespace Tolva2.Bench;

/// <summary>Measures how smooth motion looks on monitors with different refresh rates.</summary>
static class FramePacingBenchmarks
{
    /// <summary>
    /// Also passed for the screens of 165 and 240 Hz, which are faster than this.
    /// </summary>
    const int MaxFrameRate = 144;

    static readonly (double, double) ShortFrameMilliseconds = (2, 4);

    public static void RunAll()
    {
        if (!Bench.MatchesFilter("pace"))
            return;
        foreach (var rate in (double[])[59.94, 60, 75, 120, 144, 165, 240])
            MeasurePace($"{rate} Hz", new(rate, ShortFrameMilliseconds));
        MeasurePace("60 Hz, frames of 17 to 21 ms", new(60, (17, 21)));
        MeasurePace("144 Hz, frames of 6 to 9 ms", new(144, (6, 9)));
        // Differs from the 60 Hz run above only in vertical sync, so the two notes can be
        // compared.
        MeasurePace(
            "60 Hz, for which nobody can wait",
            new(60, ShortFrameMilliseconds) { SupportsVSync = false }
        );
    }

    static void MeasurePace(string name, SimulatedMonitor screen)
    {
        GameLoop.Reset();
        var (pictures, uneven) = screen.CountPictures(MaxFrameRate);
        Bench.PrintNote(
            $"pace, {name}: {pictures:0.0} pictures a second, {uneven:0.0} of them uneven"
        );
        GameLoop.Reset();
    }
}
