using System.Diagnostics;

namespace Tolva2.Bench;

/// <summary>
/// Prints a line per case: time, allocation, and the ratio to a plain baseline that ran in the same process. Machines are
/// noisy, ratios less so.
/// </summary>
static class Bench
{
    const int Repeats = 15;

    static string _filter = "";

    /// <summary>Runs all groups, or the cases whose name holds the first argument.</summary>
    public static void Run(string[] args, Action[] groups)
    {
        _filter = args.Length > 0 ? args[0] : "";
        Console.WriteLine($"{"case", -58}{"median", 12}{"worst", 12}{"bytes", 10}{"ratio", 8}");
        foreach (var group in groups)
            group();
    }

    /// <summary>Measures an action, and how many times as long as the baseline it takes.</summary>
    public static void Case(string name, Action action, Action? baseline = null, int rounds = 1)
    {
        if (!name.Contains(_filter, StringComparison.OrdinalIgnoreCase))
            return;
        var (median, worst, bytes) = Measure(action, rounds);
        var ratio = baseline is null ? "" : $"{median / Measure(baseline, rounds).Median:0.00}";
        Console.WriteLine($"{name, -58}{Show(median), 12}{Show(worst), 12}{bytes, 10}{ratio, 8}");
    }

    public static bool Wants(string name) =>
        name.Contains(_filter, StringComparison.OrdinalIgnoreCase)
        || _filter.Contains(name, StringComparison.OrdinalIgnoreCase);

    public static void Note(string text) => Console.WriteLine($"  {text}");

    static (double Median, double Worst, long Bytes) Measure(Action action, int rounds)
    {
        action();
        action();
        var times = new double[Repeats];
        var bytes = long.MaxValue;
        for (var i = 0; i < Repeats; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            for (var round = 0; round < rounds; round++)
                action();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMicroseconds / rounds;
            bytes = Math.Min(bytes, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Array.Sort(times);
        return (times[Repeats / 2], times[^1], bytes / rounds);
    }

    static string Show(double microseconds) =>
        microseconds >= 1000 ? $"{microseconds / 1000:0.00} ms" : $"{microseconds:0.00} us";
}
