using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Reads mouse, keyboard and gamepad, and passes their input on to <see cref="Input"/> and <see cref="Pad"/>.</summary>
static class InputPoller
{
    const int MaxPads = 4;

    static readonly Dictionary<KeyboardKey, Key> Keys = new()
    {
        [KeyboardKey.Left] = Key.Left,
        [KeyboardKey.Right] = Key.Right,
        [KeyboardKey.Up] = Key.Up,
        [KeyboardKey.Down] = Key.Down,
        [KeyboardKey.Space] = Key.Space,
        [KeyboardKey.Enter] = Key.Enter,
        [KeyboardKey.KpEnter] = Key.Enter,
        [KeyboardKey.Escape] = Key.Escape,
        [KeyboardKey.Tab] = Key.Tab,
        [KeyboardKey.Backspace] = Key.Backspace,
        [KeyboardKey.Delete] = Key.Delete,
        [KeyboardKey.Home] = Key.Home,
        [KeyboardKey.End] = Key.End,
        [KeyboardKey.LeftShift] = Key.Shift,
        [KeyboardKey.RightShift] = Key.Shift,
        [KeyboardKey.LeftControl] = Key.Control,
        [KeyboardKey.RightControl] = Key.Control,
        [KeyboardKey.LeftAlt] = Key.Alt,
    };

    /// <summary>Keys that count as pressed again and again while they are held.</summary>
    static readonly HashSet<Key> RepeatingKeys =
    [
        Key.Left,
        Key.Right,
        Key.Up,
        Key.Down,
        Key.Backspace,
        Key.Delete,
    ];

    static readonly (GamepadButton From, Key Key)[] PadKeys =
    [
        (GamepadButton.RightFaceDown, Key.PadA),
        (GamepadButton.RightFaceRight, Key.PadB),
        (GamepadButton.RightFaceLeft, Key.PadX),
        (GamepadButton.RightFaceUp, Key.PadY),
        (GamepadButton.MiddleRight, Key.PadStart),
        (GamepadButton.LeftFaceLeft, Key.Left),
        (GamepadButton.LeftFaceRight, Key.Right),
        (GamepadButton.LeftFaceUp, Key.Up),
        (GamepadButton.LeftFaceDown, Key.Down),
    ];

    static readonly ActivePadTracker ActivePad = new();

    static bool _wantsFullScreenToggle;
    static Vector2 _mousePosition;
    static Vector2 _pointerOnCanvas;
    static (int Width, int Height, Rect Viewport) _windowShape;

    static InputPoller()
    {
        for (var key = Key.A; key <= Key.Z; key++)
            Keys[KeyboardKey.A + (key - Key.A)] = key;
        for (var key = Key.Digit0; key <= Key.Digit9; key++)
            Keys[KeyboardKey.Zero + (key - Key.Digit0)] = key;
        for (var key = Key.F1; key <= Key.F12; key++)
            Keys[KeyboardKey.F1 + (key - Key.F1)] = key;
    }

    /// <summary>Returns whether the player has pressed F11 or Alt+Enter since the last call.</summary>
    public static bool ConsumeFullScreenToggle()
    {
        var isWanted = _wantsFullScreenToggle;
        _wantsFullScreenToggle = false;
        return isWanted;
    }

    static bool IsAltDown =>
        Raylib.IsKeyDown(KeyboardKey.LeftAlt) || Raylib.IsKeyDown(KeyboardKey.RightAlt);

    /// <summary>Whether the key for shortcuts such as pasting is down: Command on macOS, otherwise Ctrl.</summary>
    static bool IsShortcutKeyDown =>
        OperatingSystem.IsMacOS()
            ? Raylib.IsKeyDown(KeyboardKey.LeftSuper) || Raylib.IsKeyDown(KeyboardKey.RightSuper)
            : Raylib.IsKeyDown(KeyboardKey.LeftControl)
                || Raylib.IsKeyDown(KeyboardKey.RightControl);

    public static void Poll()
    {
        var pointer = UpdatePointer();
        var isDown = Raylib.IsMouseButtonDown(MouseButton.Left);
        if (MissedTapDetector.DetectMissedTap(isDown))
            Input.FeedPointer(pointer, isDown: true);
        Input.FeedPointer(pointer, isDown, Raylib.GetMouseWheelMove());
        FeedKeyPresses();
        foreach (var (from, key) in Keys)
            if (Raylib.IsKeyReleased(from))
                Input.FeedKey(key, isDown: false);
            else if (RepeatingKeys.Contains(key) && Raylib.IsKeyPressedRepeat(from))
                Input.FeedKey(key, isDown: true);
        for (var letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            Input.FeedText(char.ConvertFromUtf32(letter));
        FeedPads();
    }

    /// <summary>
    /// Returns the pointer's position on the canvas. If the window is resized while the mouse rests, moves the virtual stick
    /// along with the pointer, so that the character keeps its direction.
    /// </summary>
    static Vector2 UpdatePointer()
    {
        // On Windows, a minimised window has no size.
        if (Raylib.GetScreenWidth() == 0)
            return _pointerOnCanvas;
        var place = Raylib.GetMousePosition();
        var pointer = WindowPlacement.WindowToCanvas(place);
        var shape = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight(), GraphicsDevice.Viewport);
        if (shape != _windowShape)
            Input.MoveVirtualStick(pointer - _pointerOnCanvas);
        // After a resize, Raylib reports the new position only when the mouse moves.
        if (place != _mousePosition)
            _windowShape = shape;
        (_mousePosition, _pointerOnCanvas) = (place, pointer);
        return pointer;
    }

    /// <summary>
    /// Passes on key presses. They come from Raylib's queue, which also has keys that were released within the same frame.
    /// </summary>
    static void FeedKeyPresses()
    {
        for (var code = Raylib.GetKeyPressed(); code != 0; code = Raylib.GetKeyPressed())
        {
            var from = (KeyboardKey)code;
            if (from == KeyboardKey.F11 || (from == KeyboardKey.Enter && IsAltDown))
                _wantsFullScreenToggle = true;
            else if (
                from == KeyboardKey.V
                && IsShortcutKeyDown
                && TextField.EditedField is not null
            )
                Input.FeedText(Raylib.GetClipboardText_());
            // Keys that are pressed together with Alt are meant for the window, not for the game.
            else if (Keys.TryGetValue(from, out var key) && (!IsAltDown || key == Key.Alt))
            {
                Input.FeedKey(key, isDown: true);
                if (!Raylib.IsKeyDown(from))
                    Input.FeedKey(key, isDown: false);
            }
        }
    }

    static void FeedPads()
    {
        for (var pad = 0; pad < MaxPads; pad++)
            if (Raylib.IsGamepadAvailable(pad))
                ActivePad.UpdatePad(pad, ReadPad(pad));
            else if (ActivePad.RemovePad(pad))
                Pad.HandleDisconnect();
        if (ActivePad.ActivePadNumber is { } activePad)
            FeedPad(ReadPad(activePad));
    }

    static PadReading ReadPad(int pad)
    {
        var buttons = 0;
        for (var i = 0; i < PadKeys.Length; i++)
            if (Raylib.IsGamepadButtonDown(pad, PadKeys[i].From))
                buttons |= 1 << i;
        return new(
            new(
                Raylib.GetGamepadAxisMovement(pad, GamepadAxis.LeftX),
                -Raylib.GetGamepadAxisMovement(pad, GamepadAxis.LeftY)
            ),
            buttons
        );
    }

    static void FeedPad(PadReading reading)
    {
        Span<Key> down = stackalloc Key[PadKeys.Length];
        var count = 0;
        for (var i = 0; i < PadKeys.Length; i++)
            if ((reading.ButtonMask & (1 << i)) != 0)
                down[count++] = PadKeys[i].Key;
        Pad.FeedState(reading.Stick, down[..count]);
    }
}
