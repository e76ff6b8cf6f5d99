using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>
/// Raylib knows how the mouse button stands whenever it looks, and misses a tap that begins and ends between two looks, as on
/// a slow machine. The X window system tells whoever asks of every press.
/// </summary>
static unsafe partial class QuickTaps
{
    const int AllPointers = 1;
    const int RawButtonPress = 15;
    const int ExtensionEvent = 35;
    const int LeftButton = 1;

    /// <summary>Of an event, and where in it the number of its extension stands.</summary>
    const int EventSize = 192;
    const int ExtensionAt = 32;

    /// <summary>Where in what belongs to the event its kind and its button stand.</summary>
    const int KindAt = 36;
    const int DataAt = 48;
    const int ButtonAt = 56;

    static int _extension;
    static bool _isListening;
    static bool _wasPressed;
    static bool _wasDown;

    public static void Begin()
    {
        try
        {
            _isListening = Display.Connection != 0 && Listen(Display.Connection);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            Log.Info($"Very short taps cannot be heard: {e.Message}");
        }
    }

    /// <summary>
    /// Whether the button was pressed and let go unseen. A press is judged one look later, since Raylib may be about to see it.
    /// </summary>
    public static bool Take(bool isDown)
    {
        if (!_isListening)
            return false;
        var isUnseen = _wasPressed && !_wasDown && !isDown;
        (_wasPressed, _wasDown) = (ReadPress(Display.Connection), isDown);
        return isUnseen && Raylib.IsWindowFocused() && Raylib.IsCursorOnScreen();
    }

    static bool Listen(nint display)
    {
        var (major, minor) = (2, 2);
        if (
            !Display.HasExtension("XInputExtension", out _extension)
            || XIQueryVersion(display, ref major, ref minor) != 0
        )
            return false;
        var wanted = stackalloc byte[2];
        wanted[RawButtonPress / 8] = 1 << RawButtonPress % 8;
        var mask = new EventMask(AllPointers, 2, wanted);
        return XISelectEvents(display, XDefaultRootWindow(display), &mask, 1) == 0;
    }

    static bool ReadPress(nint display)
    {
        var isPressed = false;
        var happened = stackalloc byte[EventSize];
        while (XPending(display) > 0)
        {
            _ = XNextEvent(display, happened);
            if (
                *(int*)happened != ExtensionEvent
                || *(int*)(happened + ExtensionAt) != _extension
                || XGetEventData(display, happened) == 0
            )
                continue;
            var data = *(byte**)(happened + DataAt);
            isPressed |=
                *(int*)(data + KindAt) == RawButtonPress && *(int*)(data + ButtonAt) == LeftButton;
            XFreeEventData(display, happened);
        }
        return isPressed;
    }

    readonly struct EventMask(int device, int length, byte* bits)
    {
        public readonly int Device = device;
        public readonly int Length = length;
        public readonly byte* Bits = bits;
    }

    const string X = "libX11.so.6";
    const string XInput = "libXi.so.6";

    [LibraryImport(X)]
    private static partial nuint XDefaultRootWindow(nint display);

    [LibraryImport(X)]
    private static partial int XPending(nint display);

    [LibraryImport(X)]
    private static partial int XNextEvent(nint display, byte* happened);

    [LibraryImport(X)]
    private static partial int XGetEventData(nint display, byte* happened);

    [LibraryImport(X)]
    private static partial void XFreeEventData(nint display, byte* happened);

    [LibraryImport(XInput)]
    private static partial int XIQueryVersion(nint display, ref int major, ref int minor);

    [LibraryImport(XInput)]
    private static partial int XISelectEvents(
        nint display,
        nuint window,
        EventMask* masks,
        int count
    );
}
