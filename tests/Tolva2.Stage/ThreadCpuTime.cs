using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tolva2.Stage;

/// <summary>How long this thread has worked; where the system says so, without the time that others took from it.</summary>
static partial class ThreadCpuTime
{
    const int ClockOfThread = 3;

    public static double Milliseconds =>
        OperatingSystem.IsLinux() && ReadClock(ClockOfThread, out var time) == 0
            ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
            : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clockId, out TimeSpec time);

    struct TimeSpec
    {
        public nint Seconds;
        public nint Nanoseconds;
    }
}
