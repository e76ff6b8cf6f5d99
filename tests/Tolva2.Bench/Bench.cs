using System.Diagnostics;

namespace Tolva2.Bench;

/// <summary>
/// Runs benchmarks and prints a line for each: time, allocated bytes, and the time compared with a simple baseline. That ratio is
/// the most reliable number, because it hardly depends on the machine.
/// </summary>
static class Bench
{
    const int Repetitions = 15;

    static string _filter = "";

    /// <summary>Runs all groups of benchmarks. If there is an argument, runs only those whose name contains it.</summary>
    public static void Run(string[] args, Action[] caseGroups)
    {
        _filter = args.Length > 0 ? args[0] : "";
        Console.WriteLine($"{"case", -58}{"median", 12}{"worst", 12}{"bytes", 10}{"ratio", 8}");
        foreach (var group in caseGroups)
            group();
    }

    /// <summary>Measures an action and prints the result. The ratio is its time divided by that of the baseline.</summary>
    public static void Measure(
        string name,
        Action action,
        Action? baseline = null,
        int callsPerRepetition = 1
    )
    {
        if (!name.Contains(_filter, StringComparison.OrdinalIgnoreCase))
            return;
        var (median, worst, bytes) = TimeAction(action, callsPerRepetition);
        var ratio = baseline is null
            ? ""
            : $"{median / TimeAction(baseline, callsPerRepetition).Median:0.00}";
        Console.WriteLine(
            $"{name, -58}{FormatTime(median), 12}{FormatTime(worst), 12}{bytes, 10}{ratio, 8}"
        );
    }

    public static bool MatchesFilter(string caseName) =>
        caseName.Contains(_filter, StringComparison.OrdinalIgnoreCase)
        || _filter.Contains(caseName, StringComparison.OrdinalIgnoreCase);

    public static void PrintNote(string text) => Console.WriteLine($"  {text}");

    static (double Median, double Worst, long Bytes) TimeAction(
        Action action,
        int callsPerRepetition
    )
    {
        action();
        action();
        var times = new double[Repetitions];
        var bytes = long.MaxValue;
        for (var i = 0; i < Repetitions; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            for (var round = 0; round < callsPerRepetition; round++)
                action();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMicroseconds / callsPerRepetition;
            bytes = Math.Min(bytes, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Array.Sort(times);
        return (times[Repetitions / 2], times[^1], bytes / callsPerRepetition);
    }

    static string FormatTime(double microseconds) =>
        microseconds >= 1000 ? $"{microseconds / 1000:0.00} ms" : $"{microseconds:0.00} us";
}
