using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tolva2.Stage;

/// <summary>Opens the game window. On Linux computers without a display, this starts a virtual one first.</summary>
static partial class VirtualDisplay
{
    static Process? _server;

    public static void OpenGameWindow((int Width, int Height) size)
    {
        if (
            OperatingSystem.IsLinux()
            && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
        )
            Start();
        if (!GameWindow.TryOpen(new("Tolva 2") { Size = size, IsAutomatedRun = true }))
            throw new StageException("The window could not be opened");
    }

    /// <summary>Starts the virtual display, which chooses a free number and prints it when it is ready.</summary>
    static void Start()
    {
        try
        {
            _server = Process.Start(
                new ProcessStartInfo(
                    "Xvfb",
                    ["-displayfd", "1", "-screen", "0", "2400x2400x24", "-nolisten", "tcp"]
                )
                {
                    RedirectStandardOutput = true,
                    RedirectStandardError = true,
                }
            );
        }
        catch (Win32Exception)
        {
            throw new StageException("There is no display, and Xvfb is not installed");
        }
        if (_server?.StandardOutput.ReadLine() is not { Length: > 0 } number)
            throw new StageException("Xvfb could not start a virtual display");
        SetDisplayVariable($":{number}");
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Stop();
    }

    /// <summary>Asks the virtual display to end, so that its display number becomes free again.</summary>
    static void Stop()
    {
        const int terminate = 15;
        if (_server is { HasExited: false })
            _ = kill(_server.Id, terminate);
    }

    /// <summary>Sets the variable also for the native code that opens the window, which does not see changes by .NET.</summary>
    static void SetDisplayVariable(string display)
    {
        Environment.SetEnvironmentVariable("DISPLAY", display);
        _ = setenv("DISPLAY", display, 1);
    }

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setenv(string name, string value, int overwrite);

    [LibraryImport("libc")]
    private static partial int kill(int process, int signal);
}
