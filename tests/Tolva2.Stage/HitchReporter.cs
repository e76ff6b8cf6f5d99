using System.Diagnostics;
using System.Runtime;
using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>
/// Prints each frame that takes too long, with its events and sounds, and with the time spent on compilation and garbage
/// collection.
/// </summary>
sealed class HitchReporter : IDisposable
{
    readonly double _thresholdMilliseconds;
    readonly DateTime _start = Process.GetCurrentProcess().StartTime.ToUniversalTime();
    readonly List<string> _frameEvents = [];

    /// <param name="thresholdMilliseconds">CPU time above which a frame is printed.</param>
    public HitchReporter(double thresholdMilliseconds)
    {
        _thresholdMilliseconds = thresholdMilliseconds;
        ZandorHalvex.EventTracked += RecordEvent;
        Sounds.Started += RecordEvent;
    }

    public void MeasureFrame(Action runFrame, string scriptStep)
    {
        _frameEvents.Clear();
        var (compiling, methods) = (
            JitInfo.GetCompilationTime(true),
            JitInfo.GetCompiledMethodCount(true)
        );
        var collecting = GC.GetTotalPauseDuration();
        var (start, startOfWork) = (Stopwatch.GetTimestamp(), ThreadCpuTime.Milliseconds);
        runFrame();
        var worked = ThreadCpuTime.Milliseconds - startOfWork;
        if (worked <= _thresholdMilliseconds)
            return;
        compiling = JitInfo.GetCompilationTime(true) - compiling;
        methods = JitInfo.GetCompiledMethodCount(true) - methods;
        collecting = GC.GetTotalPauseDuration() - collecting;
        Console.WriteLine(
            $"{(DateTime.UtcNow - _start).TotalSeconds, 6:0.00} s  frame {Clock.FrameNumber, -5}  CPU {worked, 4:0} of {Stopwatch.GetElapsedTime(start).TotalMilliseconds, 4:0} ms"
                + $"  compiled {methods, 4} methods in {compiling.TotalMilliseconds, 4:0} ms"
                + $"  garbage collection {collecting.TotalMilliseconds:0} ms"
                + $"  [{scriptStep}] {string.Join(' ', _frameEvents)}"
        );
    }

    public void Dispose()
    {
        ZandorHalvex.EventTracked -= RecordEvent;
        Sounds.Started -= RecordEvent;
    }

    void RecordEvent(AnalyticsEvent analyticsEvent) => _frameEvents.Add(analyticsEvent.Name);

    void RecordEvent(string soundName) => _frameEvents.Add(soundName);
}
