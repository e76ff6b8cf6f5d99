using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Keeps the system from switching the screen off while the player does nothing, or allows it again.</summary>
static partial class ScreenSaver
{
    /// <summary>Windows flag that makes the other flags last until the next call.</summary>
    const uint UntilChanged = 0x80000000;

    /// <summary>Windows flag that keeps the screen on.</summary>
    const uint ScreenNeeded = 0x00000002;

    static Process? _caffeinate;

    public static void SetSuspended(bool isSuspended)
    {
        try
        {
            if (OperatingSystem.IsWindows())
                SetThreadExecutionState(UntilChanged | (isSuspended ? ScreenNeeded : 0));
            else if (OperatingSystem.IsMacOS())
                SetMacSleepPrevention(isSuspended);
            else if (Display.X11Display != 0)
                XScreenSaverSuspend(Display.X11Display, isSuspended ? 1 : 0);
        }
        catch (Exception e) when (e is DllNotFoundException or System.ComponentModel.Win32Exception)
        {
            Log.Warning($"The screen saver stays on, so the screen may go dark: {e.Message}");
        }
    }

    /// <summary>Starts or stops caffeinate, a program of macOS that keeps the screen on. It ends with the game.</summary>
    static void SetMacSleepPrevention(bool isEnabled)
    {
        _caffeinate?.Kill();
        _caffeinate = isEnabled
            ? Process.Start("caffeinate", ["-d", "-w", $"{Environment.ProcessId}"])
            : null;
    }

    [LibraryImport("kernel32")]
    private static partial uint SetThreadExecutionState(uint state);

    [LibraryImport("libXss.so.1")]
    private static partial void XScreenSaverSuspend(nint display, int isSuspended);
}
