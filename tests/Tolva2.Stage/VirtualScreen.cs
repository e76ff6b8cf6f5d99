using System.Diagnostics;

namespace Tolva2.Stage;

/// <summary>Opens the window, on a screen of our own where the machine has none.</summary>
static class VirtualScreen
{
    const int FirstNumber = 90;
    const int LastNumber = 130;

    static Process? _server;

    public static void OpenWindow((int Width, int Height) size)
    {
        if (
            OperatingSystem.IsLinux()
            && string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))
        )
            Start();
        if (!GameWindow.TryOpen(new("Tolva 2") { Size = size, IsForTrials = true }))
            throw new StageException("The window could not be opened");
    }

    static void Start()
    {
        for (var number = FirstNumber; number < LastNumber; number++)
        {
            if (File.Exists($"/tmp/.X{number}-lock"))
                continue;
            try
            {
                _server = Process.Start(
                    new ProcessStartInfo(
                        "Xvfb",
                        [$":{number}", "-screen", "0", "2400x2400x24", "-nolisten", "tcp"]
                    )
                    {
                        RedirectStandardError = true,
                    }
                );
            }
            catch (System.ComponentModel.Win32Exception)
            {
                throw new StageException("There is no screen, and no Xvfb to make one");
            }
            if (!WaitFor($"/tmp/.X11-unix/X{number}"))
                continue;
            SetDisplay($":{number}");
            AppDomain.CurrentDomain.ProcessExit += (_, _) => _server?.Kill();
            return;
        }
        throw new StageException("No virtual screen could be started");
    }

    /// <summary>The window is opened by native code, which does not see what .NET sets.</summary>
    static void SetDisplay(string display)
    {
        Environment.SetEnvironmentVariable("DISPLAY", display);
        _ = setenv("DISPLAY", display, 1);
    }

    static bool WaitFor(string socket)
    {
        for (var i = 0; i < 100 && _server is { HasExited: false }; i++)
        {
            if (File.Exists(socket))
                return true;
            Thread.Sleep(50);
        }
        return false;
    }

    [System.Runtime.InteropServices.DllImport(
        "libc",
        CharSet = System.Runtime.InteropServices.CharSet.Ansi
    )]
    static extern int setenv(string name, string value, int overwrite);
}
