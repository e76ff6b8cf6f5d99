using System.Diagnostics;
using Tolva2.Boot;
using Tolva2.Core;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Stage;

namespace Tolva2.Bench;

/// <summary>A minute of a match without drawing: how much faster than real time it runs, and what its slow frames cost.</summary>
static class MatchCases
{
    const double Frame = 1.0 / 60;
    const int FramesAMinute = 3600;

    public static void All()
    {
        if (!Bench.Wants("match"))
            return;
        var save = Directory.CreateTempSubdirectory("tolva-bench").FullName;
        GameLoop.Reset();
        MainThread.Adopt();
        Dice.Seed(5);
        Preferences.Open(save);
        TolvaStorage.Initialize();
        ZandorHalvex.Start(save);
        GameScenes.Register();
        Scenes.LoadOnly(GameScenes.Preloader).Forget("The start of the game");
        Autopilot.Set(isOn: true);
        PlayFor(frames: 120);
        ServiceController.Get<HomeController>()!.Play();
        PlayFor(frames: 1200);
        Measure();
        GameLoop.Shutdown();
        EventBus.ResetAllEvents();
        Preferences.Close();
        Directory.Delete(save, recursive: true);
    }

    static void PlayFor(int frames)
    {
        for (var i = 0; i < frames; i++)
            GameLoop.Frame(Frame);
    }

    static void Measure()
    {
        var times = new double[FramesAMinute];
        var bytes = new long[FramesAMinute];
        for (var i = 0; i < FramesAMinute; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            GameLoop.Frame(Frame);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        var factor = FramesAMinute * Frame * 1000 / times.Sum();
        Array.Sort(times);
        Array.Sort(bytes);
        Bench.Note($"a match: {factor:0} times as fast as real time");
        Bench.Note(
            $"its frames: median {times[FramesAMinute / 2]:0.000} ms and {bytes[FramesAMinute / 2]} bytes, "
                + $"99 % below {times[FramesAMinute * 99 / 100]:0.00} ms, the slowest {times[^1]:0.00} ms"
        );
    }
}
