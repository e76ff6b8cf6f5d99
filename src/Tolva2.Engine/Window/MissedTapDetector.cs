using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// Detects clicks that begin and end between two polls, as can happen on a slow machine. Raylib misses them, because it only
/// checks whether the button is down at the moment. Windows and X11 report every press.
/// </summary>
static unsafe partial class MissedTapDetector
{
    const int AllPointers = 1;
    const int RawButtonPress = 15;
    const int ExtensionEvent = 35;
    const int LeftButton = 1;

    /// <summary>Size of an X11 event in bytes.</summary>
    const int EventSize = 192;

    /// <summary>Where an X11 event contains the number of its extension, in bytes from the start.</summary>
    const int ExtensionOffset = 32;

    /// <summary>Where the data of an event contains its kind, in bytes from the start.</summary>
    const int KindOffset = 36;

    /// <summary>Where an X11 event contains the pointer to its data, in bytes from the start.</summary>
    const int DataOffset = 48;

    /// <summary>Where the data of an event contains the number of the button, in bytes from the start.</summary>
    const int ButtonOffset = 56;

    /// <summary>Windows constant for a hook that sees every message to a window.</summary>
    const int GetMessageHook = 3;
    const uint LeftButtonDownMessage = 0x0201;

    static int _extension;
    static bool _isListening;
    static bool _wasPressed;
    static bool _wasDown;
    static bool _isPressReceived;

    public static void StartListening()
    {
        try
        {
            _isListening = OperatingSystem.IsWindows()
                ? SetWindowsHookExW(GetMessageHook, &OnWindowMessage, 0, GetCurrentThreadId()) != 0
                : Display.X11Display != 0 && ListenOnX11(Display.X11Display);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Info($"Very short clicks may be missed: {e.Message}");
        }
    }

    /// <summary>
    /// Returns whether a click was missed. Call this in each poll with the state that Raylib reports. The answer comes one poll
    /// late, because Raylib may still notice the press.
    /// </summary>
    public static bool DetectMissedTap(bool isButtonDown)
    {
        if (!_isListening)
            return false;
        var isUnseen = _wasPressed && !_wasDown && !isButtonDown;
        var isPressed = OperatingSystem.IsWindows()
            ? _isPressReceived
            : ReadX11Press(Display.X11Display);
        _wasPressed = isPressed;
        _wasDown = isButtonDown;
        _isPressReceived = false;
        return isUnseen && Raylib.IsWindowFocused() && Raylib.IsCursorOnScreen();
    }

    /// <summary>Called by Windows for every message to the window.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    static nint OnWindowMessage(int code, nint isTaken, nint message)
    {
        // A message starts with the handle of the window, followed by the kind of message.
        if (code >= 0 && isTaken != 0 && *(uint*)(message + sizeof(nint)) == LeftButtonDownMessage)
            _isPressReceived = true;
        return CallNextHookEx(0, code, isTaken, message);
    }

    static bool ListenOnX11(nint display)
    {
        var (major, minor) = (2, 2);
        if (
            !Display.TryGetX11Extension("XInputExtension", out _extension)
            || XIQueryVersion(display, ref major, ref minor) != 0
        )
            return false;
        var wanted = stackalloc byte[2];
        wanted[RawButtonPress / 8] = 1 << RawButtonPress % 8;
        var mask = new EventMask(AllPointers, 2, wanted);
        return XISelectEvents(display, XDefaultRootWindow(display), &mask, 1) == 0;
    }

    static bool ReadX11Press(nint display)
    {
        var isPressed = false;
        var eventBuffer = stackalloc byte[EventSize];
        while (XPending(display) > 0)
        {
            _ = XNextEvent(display, eventBuffer);
            if (
                *(int*)eventBuffer != ExtensionEvent
                || *(int*)(eventBuffer + ExtensionOffset) != _extension
                || XGetEventData(display, eventBuffer) == 0
            )
                continue;
            var data = *(byte**)(eventBuffer + DataOffset);
            isPressed |=
                *(int*)(data + KindOffset) == RawButtonPress
                && *(int*)(data + ButtonOffset) == LeftButton;
            XFreeEventData(display, eventBuffer);
        }
        return isPressed;
    }

    readonly struct EventMask(int device, int length, byte* bits)
    {
        public readonly int Device = device;
        public readonly int Length = length;
        public readonly byte* Bits = bits;
    }

    const string User32Library = "user32";

    [LibraryImport(User32Library)]
    private static partial nint SetWindowsHookExW(
        int kind,
        delegate* unmanaged[Stdcall]<int, nint, nint, nint> hook,
        nint module,
        uint thread
    );

    [LibraryImport(User32Library)]
    private static partial nint CallNextHookEx(nint hook, int code, nint isTaken, nint message);

    [LibraryImport("kernel32")]
    private static partial uint GetCurrentThreadId();

    const string X11Library = "libX11.so.6";
    const string XInputLibrary = "libXi.so.6";

    [LibraryImport(X11Library)]
    private static partial nuint XDefaultRootWindow(nint display);

    [LibraryImport(X11Library)]
    private static partial int XPending(nint display);

    [LibraryImport(X11Library)]
    private static partial int XNextEvent(nint display, byte* eventBuffer);

    [LibraryImport(X11Library)]
    private static partial int XGetEventData(nint display, byte* eventBuffer);

    [LibraryImport(X11Library)]
    private static partial void XFreeEventData(nint display, byte* eventBuffer);

    [LibraryImport(XInputLibrary)]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport(XInputLibrary)]
    private static partial int XISelectEvents(
        nint display,
        nuint window,
        EventMask* masks,
        int count
    );
}
