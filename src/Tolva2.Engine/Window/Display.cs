using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Opens the window, after checking that this is possible. Otherwise Raylib would end the program.</summary>
static unsafe partial class Display
{
    /// <summary>
    /// A log message with one of these texts means that OpenGL is missing, too old or does not support our pixel format, or that
    /// no monitor is switched on.
    /// </summary>
    static readonly string[] FatalMessages =
    [
        "Error: 65542",
        "Error: 65543",
        "Error: 65545",
        "Failed to determine Monitor",
    ];

    /// <summary>Connection to the X11 server of Linux, or 0 on other systems.</summary>
    public static nint X11Display { get; private set; }

    public static bool IsAvailable
    {
        get
        {
            if (!OperatingSystem.IsLinux() || X11Display != 0)
                return true;
            try
            {
                // Never closed: an X11 server may restart when its last program disconnects, just before the window opens.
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
    /// Opens the window. If OpenGL or a monitor is missing, ends the program with an error message, because Raylib would crash.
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

    /// <summary>
    /// Called when the connection to the X11 server is lost. The X11 library ends the program as soon as this method returns, so
    /// the game must shut down here.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnDisplayLost(nint connection)
    {
        if (GameWindow.IsOpen)
            GameWindow.OnDisplayLost();
        // Ends the program without further cleaning up, which would need the lost server.
        ExitImmediately(1);
        return 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void ExitOnOpenGlFailure(int level, sbyte* text, sbyte* values)
    {
        var message = Logging.GetLogMessage((nint)text, (nint)values);
        if (!FatalMessages.Any(message.Contains))
            return;
        Log.Error($"OpenGL is missing or too old, or no monitor is on. {message}");
        Environment.Exit(1);
    }

    /// <summary>Returns whether the X11 server has this extension.</summary>
    /// <param name="opcode">Number by which events of the extension can be recognised.</param>
    public static bool TryGetX11Extension(string name, out int opcode) =>
        XQueryExtension(X11Display, name, out opcode, out _, out _) != 0;

    const string X11Library = "libX11.so.6";

    [LibraryImport(X11Library)]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void ExitImmediately(int code);

    [LibraryImport(X11Library)]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport(X11Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int XQueryExtension(
        nint display,
        string name,
        out int opcode,
        out int firstEvent,
        out int firstError
    );
}
