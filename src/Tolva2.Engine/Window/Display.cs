using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Finds out whether a window can be opened here, since Raylib ends the program where it cannot.</summary>
static partial class Display
{
    public static bool IsThere
    {
        get
        {
            if (!OperatingSystem.IsLinux())
                return true;
            try
            {
                var display = XOpenDisplay(0);
                if (display == 0)
                    return false;
                _ = XCloseDisplay(display);
                return NativeLibrary.TryLoad("libGL.so.1", out _);
            }
            catch (DllNotFoundException)
            {
                return false;
            }
        }
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);
}
