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
                return Connection != 0
                    && NativeLibrary.TryLoad("libGL.so.1", out _)
                    && HasExtension("GLX", out _);
            }
            catch (DllNotFoundException)
            {
                return false;
            }
        }
    }

    /// <param name="number">By which events of the extension are known.</param>
    public static bool HasExtension(string name, out int number) =>
        XQueryExtension(Connection, name, out number, out _, out _) != 0;

    const string X = "libX11.so.6";

    [LibraryImport(X)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport(X, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(
        nint display,
        string name,
        out int opcode,
        out int firstEvent,
        out int firstError
    );
}
