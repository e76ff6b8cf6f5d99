namespace Tolva2.Engine;

/// <summary>Kinds of devices with which the player controls the game.</summary>
public enum InputDevice
{
    Pointer = 0,
    Keys = 1,
    Pad = 2,
}

/// <summary>
/// The player's input from pointer, keys and gamepad. It is read at the start of a frame and does not change during the frame.
/// </summary>
public static class Input
{
    /// <summary>
    /// How far the pointer must move for a full tilt of the virtual stick, in canvas units. A smaller value makes the stick react
    /// faster, a larger one makes it more precise.
    /// </summary>
    const float StickRadius = 50;

    /// <summary>
    /// How far from the centre of the virtual stick the pointer has no effect, in canvas units. No hand is quite still.
    /// </summary>
    const float StickDeadZone = 6;

    /// <summary>Keys that are down, in the order in which they were pressed.</summary>
    static readonly List<Key> HeldKeys = [];
    static readonly HashSet<Key> PressedKeys = [];
    static readonly HashSet<Key> ReleasedKeys = [];
    static readonly List<(Key Key, bool IsDown)> QueuedKeyEvents = [];
    static Vector2 _nextPointer;
    static bool _nextPointerDown;
    static bool _wasTapped;
    static bool _wasPadUsed;

    /// <summary>Where the pointer went down since the last frame, or null. It may have moved on since then.</summary>
    static Vector2? _pressPosition;

    /// <summary>Where the pointer was released, until the release is reported in a frame. Null if it was not.</summary>
    static Vector2? _releasePosition;
    static float _nextWheel;
    static Vector2 _nextStick;
    static string _nextText = "";

    /// <summary>Position of the pointer in canvas units, measured from the lower left corner of the canvas.</summary>
    public static Vector2 PointerPosition { get; private set; }

    public static bool IsPointerDown { get; private set; }
    public static bool WasPointerPressed { get; private set; }
    public static bool WasPointerReleased { get; private set; }

    /// <summary>The device that the player has used last.</summary>
    public static InputDevice LastDevice { get; private set; }

    /// <summary>Number of the last frame in which the pointer, a key or a gamepad button was pressed.</summary>
    public static long LastPressFrame { get; private set; }

    /// <summary>How many notches the mouse wheel was turned since the last frame. Up is positive.</summary>
    public static float WheelDelta { get; private set; }

    /// <summary>Text that was typed or pasted since the last frame.</summary>
    public static string TypedText { get; private set; } = "";

    /// <summary>Direction of the gamepad's stick or the virtual stick under the pointer. Each axis is from -1 to 1.</summary>
    public static Vector2 Stick { get; private set; }

    /// <summary>Whether holding the pointer down outside of buttons and other elements controls a virtual stick.</summary>
    public static bool PointerActsAsStick { get; set; } = true;

    /// <summary>Centre of the virtual stick in canvas units, or null while the pointer does not control it.</summary>
    public static Vector2? VirtualStickCentre { get; private set; }

    public static bool IsDown(Key key) => HeldKeys.Contains(key);

    public static bool WasPressed(Key key) => PressedKeys.Contains(key);

    public static bool WasReleased(Key key) => ReleasedKeys.Contains(key);

    /// <summary>Returns whether the key was pressed in this frame, and hides the press from all code that asks later.</summary>
    public static bool ConsumePress(Key key) => PressedKeys.Remove(key);

    /// <summary>
    /// Returns the value of the axis "Horizontal" or "Vertical" from -1 to 1, combined from keys and sticks. If opposite keys are
    /// held, the one pressed last counts, so that the player can turn before releasing the first.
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

    /// <summary>
    /// Reports the state of the pointer, which takes effect in the next frame. A click that is shorter than a frame is not lost:
    /// the pointer then counts as down for one frame.
    /// </summary>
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
    /// Reports that a key went down or up, which takes effect in the next frame. A key that is already down counts as pressed
    /// again, for key repeat.
    /// </summary>
    public static void FeedKey(Key key, bool isDown) => QueuedKeyEvents.Add((key, isDown));

    internal static void MarkPadUsed() => _wasPadUsed = true;

    /// <summary>
    /// Releases all keys, the pointer and the stick, without a click. Called while the window is in the background.
    /// </summary>
    internal static void ReleaseAllInput()
    {
        PointerRouter.CancelPress();
        MenuFocus.CancelPress();
        QueuedKeyEvents.Clear();
        foreach (var key in HeldKeys)
            QueuedKeyEvents.Add((key, false));
        (_nextPointerDown, _nextStick) = (false, default);
    }

    /// <summary>
    /// Moves the virtual stick with the pointer. Called when resizing the window moves the pointer on the canvas, which must not
    /// steer.
    /// </summary>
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
        PointerPosition = ResolvePointerPosition();
        IsPointerDown = isHeld;
        _wasTapped = false;
        (WheelDelta, _nextWheel) = (_nextWheel, 0);
        (TypedText, _nextText) = (_nextText, "");
        var stick = _nextStick + UpdateVirtualStick();
        Stick = Vector2.Clamp(stick, -Vector2.One, Vector2.One);
    }

    /// <summary>
    /// Returns the pointer's position. For a press or release, this is where it happened, even if the pointer has moved on.
    /// </summary>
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

    /// <summary>
    /// Returns when the later of two keys was pressed, as its place among the keys held, or -1 if neither is down.
    /// </summary>
    static int GetLatestPressOrder(Key key, Key otherKey) =>
        Math.Max(GetPressOrder(key), GetPressOrder(otherKey));

    /// <summary>
    /// Returns the key's place among the keys held, in the order of presses. If it was pressed and released within this frame, it
    /// comes last. Returns -1 if it is up.
    /// </summary>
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
        var offset = PointerPosition - (VirtualStickCentre ?? PointerPosition);
        if (offset.Length() > StickRadius)
            offset = Vector2.Normalize(offset) * StickRadius;
        // The centre follows the pointer at this distance, so that the stick reacts at once when the player turns back.
        VirtualStickCentre = PointerPosition - offset;
        return offset.Length() < StickDeadZone ? Vector2.Zero : offset / StickRadius;
    }

    internal static void Reset()
    {
        HeldKeys.Clear();
        PressedKeys.Clear();
        ReleasedKeys.Clear();
        QueuedKeyEvents.Clear();
        PointerActsAsStick = true;
        _nextPointer = default;
        _nextPointerDown = false;
        _nextWheel = 0;
        _nextStick = default;
        _nextText = "";
        BeginFrame();
        (LastPressFrame, LastDevice) = (0, InputDevice.Pointer);
    }
}
