using System.Diagnostics;
using System.Runtime;
using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>Tells of every frame that lasted too long what happened in it, and how much of it went into compiling.</summary>
sealed class Hitches : IDisposable
{
    readonly double _tolerated;
    readonly DateTime _start = Process.GetCurrentProcess().StartTime.ToUniversalTime();
    readonly List<string> _happened = [];

    /// <param name="tolerated">Milliseconds.</param>
    public Hitches(double tolerated)
    {
        _tolerated = tolerated;
        ZandorHalvex.EventTracked += Note;
        Sounds.Started += Note;
    }

    public void Watch(Action frame, string step)
    {
        _happened.Clear();
        var (compiling, methods) = (
            JitInfo.GetCompilationTime(true),
            JitInfo.GetCompiledMethodCount(true)
        );
        var collecting = GC.GetTotalPauseDuration();
        var (start, startOfWork) = (Stopwatch.GetTimestamp(), ThreadTime.Milliseconds);
        frame();
        var worked = ThreadTime.Milliseconds - startOfWork;
        if (worked <= _tolerated)
            return;
        compiling = JitInfo.GetCompilationTime(true) - compiling;
        methods = JitInfo.GetCompiledMethodCount(true) - methods;
        collecting = GC.GetTotalPauseDuration() - collecting;
        Console.WriteLine(
            $"{(DateTime.UtcNow - _start).TotalSeconds, 6:0.00} s  frame {Clock.FrameNumber, -5}{worked, 5:0} ms of {Stopwatch.GetElapsedTime(start).TotalMilliseconds, 3:0}"
                + $"  compiling {methods, 4} methods {compiling.TotalMilliseconds, 4:0} ms"
                + $"  collecting {collecting.TotalMilliseconds:0} ms"
                + $"  [{step}] {string.Join(' ', _happened)}"
        );
    }

    public void Dispose()
    {
        ZandorHalvex.EventTracked -= Note;
        Sounds.Started -= Note;
    }

    void Note(AnalyticsEvent happened) => _happened.Add(happened.Name);

    void Note(string sound) => _happened.Add(sound);
}
