/*
 * Runs the frames of a match one by one and sorts their CPU times by whether a followed character
 * entered its own zone meanwhile. Follow has to come before Play, because its handler raises the
 * counter that Play compares before and after a frame. PrintReport needs at least one frame of
 * each kind, since it reads medians by index.
 */
using Tolva2.Match;
using Tolva2.Stage;

namespace Tolva2.Bench;

/// <summary>Times of the frames in a match. Frames in which a character captures land are listed separately.</summary>
sealed class MatchFrameTimes
{
    const double FrameSeconds = 1.0 / 60;

    readonly List<double> _steadyTimes = [];
    readonly List<double> _captureTimes = [];
    readonly List<long> _steadyBytes = [];
    int _captures;
    int _characterSum;

    int Count => _steadyTimes.Count + _captureTimes.Count;

    public void Follow(PlayerBase player) =>
        player.EnteredZone += (_, isOwn) => _captures += isOwn ? 1 : 0;

    public void Play(int characterCount, Action? eachFrame = null)
    {
        var (captures, bytes) = (_captures, GC.GetAllocatedBytesForCurrentThread());
        var start = ThreadCpuTime.Milliseconds;
        GameLoop.RunFrame(FrameSeconds);
        eachFrame?.Invoke();
        var time = ThreadCpuTime.Milliseconds - start;
        _characterSum += characterCount;
        (captures == _captures ? _steadyTimes : _captureTimes).Add(time);
        if (captures == _captures)
            _steadyBytes.Add(GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    public void PrintReport(string name)
    {
        // Game time divided by CPU time, both in milliseconds. For 18,000 frames, or 300,000 ms, a
        // sum of 3,000 ms gives 100.
        var factor = Count * FrameSeconds * 1000 / (_steadyTimes.Sum() + _captureTimes.Sum());
        _steadyBytes.Sort();
        Bench.PrintNote(
            $"{name} with {(float)_characterSum / Count:0.0} characters: {factor:0} times as fast as real time"
        );
        Bench.PrintNote(
            $"steady frames: {FormatTimes(_steadyTimes)}, median {_steadyBytes[_steadyBytes.Count / 2]} bytes"
        );
        Bench.PrintNote($"{_captureTimes.Count} with captures: {FormatTimes(_captureTimes)}");
    }

    /// <summary>
    /// Sorts the caller's list in place. Of 400 times it then reads indices 200, 396 and 399.
    /// </summary>
    public static string FormatTimes(List<double> milliseconds)
    {
        milliseconds.Sort();
        return $"median {milliseconds[milliseconds.Count / 2]:0.000} ms, 99 % below {milliseconds[milliseconds.Count * 99 / 100]:0.00} ms, "
            + $"the slowest {milliseconds[^1]:0.00} ms";
    }
}
