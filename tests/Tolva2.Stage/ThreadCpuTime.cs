using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tolva2.Stage;

/// <summary>
/// CPU time that the current thread has used. On systems other than Linux, this is elapsed time, which includes interruptions.
/// </summary>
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
