/*
 * Runs match frames, measures the CPU time of each and keeps those with a capture apart from the
 * steady ones. The handlers that Follow attaches raise a counter, and Play files a frame by
 * whether that counter moved. Tell sums up both lists and expects neither to be empty.
 */
using Tolva2.Match;
using Tolva2.Stage;

namespace Tolva2.Bench;

/// <summary>What the frames of a match cost: those in which somebody won land, and all the others.</summary>
sealed class MatchFrames
{
    const double Frame = 1.0 / 60;

    readonly List<double> _steady = [];
    readonly List<double> _capturing = [];
    readonly List<long> _bytes = [];
    int _captures;
    int _characters;

    int Count => _steady.Count + _capturing.Count;

    /// <summary>
    /// Entering a zone counts as a capture only if it is the character's own.
    /// </summary>
    public void Follow(PlayerBase player) =>
        player.EnteredZone += (_, isOwn) => _captures += isOwn ? 1 : 0;

    public void Play(int characters, Action? eachFrame = null)
    {
        var (captures, bytes) = (_captures, GC.GetAllocatedBytesForCurrentThread());
        var start = ThreadTime.Milliseconds;
        GameLoop.RunFrame(Frame);
        eachFrame?.Invoke();
        var time = ThreadTime.Milliseconds - start;
        _characters += characters;
        (captures == _captures ? _steady : _capturing).Add(time);
        // Memory is noted for steady frames only, and just for what this thread allocated.
        if (captures == _captures)
            _bytes.Add(GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    public void Tell(string name)
    {
        // Above 1 the match runs faster than real time: 10 ms of CPU time for 60 frames give 100.
        var factor = Count * Frame * 1000 / (_steady.Sum() + _capturing.Sum());
        _bytes.Sort();
        Bench.Note(
            $"{name} with {(float)_characters / Count:0.0} characters: {factor:0} times as fast as real time"
        );
        Bench.Note($"steady frames: {Spread(_steady)}, median {_bytes[_bytes.Count / 2]} bytes");
        Bench.Note($"{_capturing.Count} with captures: {Spread(_capturing)}");
    }

    /// <summary>
    /// Reorders the given list, then picks by position: with 200 times, indices 100, 198 and 199.
    /// </summary>
    public static string Spread(List<double> times)
    {
        times.Sort();
        return $"median {times[times.Count / 2]:0.000} ms, 99 % below {times[times.Count * 99 / 100]:0.00} ms, "
            + $"the slowest {times[^1]:0.00} ms";
    }
}
