using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>Finds out whether a window can be opened here, since Raylib ends the program where it cannot.</summary>
static partial class Display
{
    /// <summary>To the X window system; 0 elsewhere.</summary>
    public static nint Connection { get; private set; }

    public static bool IsThere
    {
        get
        {
            if (!OperatingSystem.IsLinux() || Connection != 0)
                return true;
            try
            {
                // Never closed: a screen that nobody uses any more starts over, just when the window is about to open.
                Connection = XOpenDisplay(0);
                return Connection != 0 && NativeLibrary.TryLoad("libGL.so.1", out _);
            }
            catch (DllNotFoundException)
            {
                return false;
            }
        }
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);
}
