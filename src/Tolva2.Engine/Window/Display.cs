using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Finds out whether a window can be opened here, since Raylib ends the program where it cannot.</summary>
static unsafe partial class Display
{
    /// <summary>
    /// What the window's library says where there is no OpenGL, an older one, or none that can draw our pixels, and where no
    /// monitor is on.
    /// </summary>
    static readonly string[] FatalMessages =
    [
        "Error: 65542",
        "Error: 65543",
        "Error: 65545",
        "Failed to determine Monitor",
    ];

    /// <summary>To the X window system; 0 elsewhere.</summary>
    public static nint X11Display { get; private set; }

    public static bool IsAvailable
    {
        get
        {
            if (!OperatingSystem.IsLinux() || X11Display != 0)
                return true;
            try
            {
                // Never closed: a screen that nobody uses any more starts over, just when the window is about to open.
                X11Display = XOpenDisplay(0);
                return X11Display != 0
                    && NativeLibrary.TryLoad("libGL.so.1", out _)
                    && TryGetX11Extension("GLX", out _);
            }
            catch (DllNotFoundException)
            {
                return false;
            }
        }
    }

    /// <summary>
    /// Opens it. Raylib would go on without OpenGL or a monitor, right into a violation of memory, so that the program ends here
    /// where there is none.
    /// </summary>
    public static void OpenWindow(int width, int height, string title)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetTraceLogCallback(&ExitOnOpenGlFailure);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        if (X11Display != 0)
            XSetIOErrorHandler(&OnDisplayLost);
    }

    /// <summary>Where the X server ends, its library would end the program too, as soon as this returns.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnDisplayLost(nint connection)
    {
        if (GameWindow.IsOpen)
            GameWindow.OnDisplayLost();
        // Whatever else would tidy up needs the server.
        ExitImmediately(1);
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void ExitOnOpenGlFailure(int level, sbyte* text, sbyte* values)
    {
        var message = Logging.GetLogMessage((nint)text, (nint)values);
        if (!FatalMessages.Any(message.Contains))
            return;
        Log.Error($"There is no OpenGL that can draw the game, or no monitor is on. {message}");
        Environment.Exit(1);
    }

    /// <param name="opcode">By which events of the extension are known.</param>
    public static bool TryGetX11Extension(string name, out int opcode) =>
        XQueryExtension(X11Display, name, out opcode, out _, out _) != 0;

    const string X = "libX11.so.6";

    [LibraryImport(X)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void ExitImmediately(int code);

    [LibraryImport(X)]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport(X, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(
        nint display,
        string name,
        out int opcode,
        out int firstEvent,
        out int firstError
    );
}
