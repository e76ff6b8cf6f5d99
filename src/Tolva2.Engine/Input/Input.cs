using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What the player plays with.</summary>
public enum InputDevice
{
    Pointer = 0,
    Keys = 1,
    Pad = 2,
}

/// <summary>What the player does. It is read once at the start of a frame and stays the same through it.</summary>
public static class Input
{
    /// <summary>
    /// How far the pointer is moved for a full turn of the stick, in units of the canvas. The shorter, the sooner the stick
    /// points where the hand went; the longer, the finer it can be turned.
    /// </summary>
    const float StickRadius = 50;

    /// <summary>A hand that only holds the pointer trembles so far.</summary>
    const float StickDeadZone = 6;

    /// <summary>In the order in which they were pressed.</summary>
    static readonly List<Key> HeldKeys = [];
    static readonly HashSet<Key> PressedKeys = [];
    static readonly HashSet<Key> ReleasedKeys = [];
    static readonly List<(Key Key, bool IsDown)> QueuedKeyEvents = [];
    static Vector2 _nextPointer;
    static bool _nextPointerDown;
    static bool _wasTapped;
    static bool _wasPadUsed;

    /// <summary>The hand may have gone on since, all within one frame.</summary>
    static Vector2? _pressPosition;
    static Vector2? _releasePosition;
    static float _nextWheel;
    static Vector2 _nextStick;
    static string _nextText = "";

    /// <summary>The pointer on the canvas, from the lower left corner.</summary>
    public static Vector2 PointerPosition { get; private set; }

    public static bool IsPointerDown { get; private set; }
    public static bool WasPointerPressed { get; private set; }
    public static bool WasPointerReleased { get; private set; }

    /// <summary>Used last.</summary>
    public static InputDevice LastDevice { get; private set; }

    /// <summary>The last frame in which anything was pressed.</summary>
    public static long LastPressFrame { get; private set; }

    /// <summary>Notches that the wheel was turned, up is positive.</summary>
    public static float WheelDelta { get; private set; }

    /// <summary>Letters typed in this frame.</summary>
    public static string TypedText { get; private set; } = "";

    /// <summary>The stick of a pad, or the one under a held pointer; each axis from -1 to 1.</summary>
    public static Vector2 Stick { get; private set; }

    /// <summary>Whether a pointer that is held beside all elements works as a stick.</summary>
    public static bool PointerActsAsStick { get; set; } = true;

    /// <summary>Where the stick under the pointer has its middle, while there is one.</summary>
    public static Vector2? VirtualStickCentre { get; private set; }

    public static bool IsDown(Key key) => HeldKeys.Contains(key);

    public static bool WasPressed(Key key) => PressedKeys.Contains(key);

    public static bool WasReleased(Key key) => ReleasedKeys.Contains(key);

    /// <summary>Whether the key was pressed; nobody else hears of it then.</summary>
    public static bool ConsumePress(Key key) => PressedKeys.Remove(key);

    /// <summary>
    /// "Horizontal" or "Vertical", from -1 to 1, out of keys and sticks alike. Of two keys that contradict each other the later
    /// one counts, so that a quick hand need not let go first.
    /// </summary>
    public static float GetAxis(string axisName)
    {
        var (less, lessToo, more, moreToo, stick) = axisName switch
        {
            "Horizontal" => (Key.Left, Key.A, Key.Right, Key.D, Stick.X),
            "Vertical" => (Key.Down, Key.S, Key.Up, Key.W, Stick.Y),
            _ => throw new ArgumentException($"There is no axis '{axisName}'", nameof(axisName)),
        };
        var keys = Math.Sign(
            GetLatestPressOrder(more, moreToo) - GetLatestPressOrder(less, lessToo)
        );
        return Math.Clamp(keys + stick, -1, 1);
    }

    /// <summary>Says where the pointer is; counts from the next frame on. A tap within one frame lasts for the next one.</summary>
    public static void FeedPointer(Vector2 position, bool isDown, float wheelDelta = 0)
    {
        _wasTapped |= isDown;
        if (isDown && !_nextPointerDown)
            _pressPosition ??= position;
        if (!isDown && _nextPointerDown)
            _releasePosition = position;
        (_nextPointer, _nextPointerDown) = (position, isDown);
        _nextWheel += wheelDelta;
    }

    public static void FeedStick(Vector2 stick)
    {
        _nextStick = stick;
        if (stick == Vector2.Zero)
            return;
        Rumble.RestartPadIdleTimer();
        MarkPadUsed();
    }

    public static void FeedText(string typed) => _nextText += typed;

    /// <summary>
    /// Says that a key went down or up; counts from the next frame on. A key that is down already counts as pressed once more.
    /// </summary>
    public static void FeedKey(Key key, bool isDown) => QueuedKeyEvents.Add((key, isDown));

    internal static void MarkPadUsed() => _wasPadUsed = true;

    /// <summary>Lets go of everything, as when the player has turned to another window.</summary>
    internal static void ReleaseAllInput()
    {
        QueuedKeyEvents.Clear();
        foreach (var key in HeldKeys)
            QueuedKeyEvents.Add((key, false));
        (_nextPointerDown, _nextStick) = (false, default);
    }

    /// <summary>The canvas has moved under the pointer, which the hand did not mean.</summary>
    internal static void MoveVirtualStick(Vector2 offset) => VirtualStickCentre += offset;

    internal static void BeginFrame()
    {
        PressedKeys.Clear();
        ReleasedKeys.Clear();
        foreach (var (key, isDown) in QueuedKeyEvents)
            Change(key, isDown);
        QueuedKeyEvents.Clear();
        var isHeld = _nextPointerDown || (_wasTapped && !IsPointerDown);
        WasPointerPressed = isHeld && !IsPointerDown;
        WasPointerReleased = !isHeld && IsPointerDown;
        if (WasPointerPressed || PressedKeys.Count > 0)
            LastPressFrame = Clock.FrameNumber;
        LastDevice =
            WasPointerPressed ? InputDevice.Pointer
            : _wasPadUsed ? InputDevice.Pad
            : PressedKeys.Count > 0 ? InputDevice.Keys
            : LastDevice;
        _wasPadUsed = false;
        (PointerPosition, IsPointerDown, _wasTapped) = (ResolvePointerPosition(), isHeld, false);
        (WheelDelta, _nextWheel) = (_nextWheel, 0);
        (TypedText, _nextText) = (_nextText, "");
        var stick = _nextStick + UpdateVirtualStick();
        Stick = Vector2.Clamp(stick, -Vector2.One, Vector2.One);
    }

    /// <summary>A press and a release count where they happened.</summary>
    static Vector2 ResolvePointerPosition()
    {
        var place =
            WasPointerPressed ? _pressPosition
            : WasPointerReleased ? _releasePosition
            : null;
        _pressPosition = null;
        if (WasPointerReleased)
            _releasePosition = null;
        return place ?? _nextPointer;
    }

    /// <summary>The later one's place in the order of presses; -1 where neither key is held.</summary>
    static int GetLatestPressOrder(Key key, Key otherKey) =>
        Math.Max(GetPressOrder(key), GetPressOrder(otherKey));

    /// <summary>A tap that is shorter than a frame counts, too.</summary>
    static int GetPressOrder(Key key) =>
        PressedKeys.Contains(key) && !IsDown(key) ? HeldKeys.Count : HeldKeys.IndexOf(key);

    static void Change(Key key, bool isDown)
    {
        if (isDown)
        {
            if (!IsDown(key))
                HeldKeys.Add(key);
            PressedKeys.Add(key);
        }
        else if (HeldKeys.Remove(key))
            ReleasedKeys.Add(key);
    }

    static Vector2 UpdateVirtualStick()
    {
        if (!PointerActsAsStick || !IsPointerDown || PointerRouter.PressedElement is not null)
        {
            VirtualStickCentre = null;
            return Vector2.Zero;
        }
        var way = PointerPosition - (VirtualStickCentre ?? PointerPosition);
        if (way.Length() > StickRadius)
            way = Vector2.Normalize(way) * StickRadius;
        // The middle is pulled along, so that turning back answers at once.
        VirtualStickCentre = PointerPosition - way;
        return way.Length() < StickDeadZone ? Vector2.Zero : way / StickRadius;
    }

    internal static void Reset()
    {
        HeldKeys.Clear();
        PressedKeys.Clear();
        ReleasedKeys.Clear();
        QueuedKeyEvents.Clear();
        PointerActsAsStick = true;
        (_nextPointer, _nextPointerDown, _nextWheel, _nextStick, _nextText) = (
            default,
            false,
            0,
            default,
            ""
        );
        BeginFrame();
        (LastPressFrame, LastDevice) = (0, InputDevice.Pointer);
    }
}
