namespace Tolva2.Engine;

/// <summary>Input for menus: single steps by arrow key or gamepad stick, repeated while the key or stick is held.</summary>
static class MenuNavigationInput
{
    const float StickPushThreshold = 0.6f;
    const float StickReleaseThreshold = 0.3f;
    const float SecondsUntilFirstRepeat = 0.45f;
    const float SecondsBetweenRepeats = 0.12f;

    static readonly (Key Key, Vector2 Direction)[] Arrows =
    [
        (Key.Left, -Vector2.UnitX),
        (Key.Right, Vector2.UnitX),
        (Key.Down, -Vector2.UnitY),
        (Key.Up, Vector2.UnitY),
    ];

    /// <summary>
    /// How long menus ignore arrow keys after these steered a character. The player must notice the menu first.
    /// </summary>
    const float SecondsToLookUp = 0.4f;

    static Vector2 _held;
    static double _repeatAt;
    static double _steeredAt = double.NegativeInfinity;
    static bool _areForSteering;

    /// <summary>Whether the player uses arrow keys or stick to control a menu, and not to steer a character.</summary>
    public static bool IsNavigatingMenu => !_areForSteering && IsDirectionPressed;

    /// <summary>Whether the player uses arrow keys or stick at all, whether in a menu or to steer a character.</summary>
    public static bool HasDirectionInput =>
        IsDirectionPressed || (_areForSteering && !Input.IsPointerDown && IsCharacterSteered);

    static bool IsDirectionPressed =>
        ReadHeldDirection() != Vector2.Zero
        || Array.Exists(Arrows, static arrow => Input.WasPressed(arrow.Key));

    static bool IsCharacterSteered =>
        Input.GetAxis("Horizontal") != 0 || Input.GetAxis("Vertical") != 0;

    /// <summary>Returns the direction in which the focus moves in this frame, or zero if it stays.</summary>
    public static Vector2 ReadFocusMovement()
    {
        if (_areForSteering)
        {
            UpdateSteeringState();
            return Vector2.Zero;
        }
        var before = _held;
        var step = _held = ReadHeldDirection();
        var isNew = step != before && step != Vector2.Zero;
        // This loop catches keys that were pressed and released within one frame. Key repeats by the system are ignored.
        foreach (var (key, direction) in Arrows)
            if (Input.WasPressed(key) && (direction != before || Input.WasReleased(key)))
                (isNew, step) = (true, direction);
        if (!isNew && Clock.RealTime < _repeatAt)
            return Vector2.Zero;
        _repeatAt = Clock.RealTime + (isNew ? SecondsUntilFirstRepeat : SecondsBetweenRepeats);
        return step;
    }

    /// <summary>Ignores the arrow key or stick that is held at the moment, until the player releases it.</summary>
    public static void IgnoreHeldDirection() =>
        (_held, _repeatAt) = (ReadHeldDirection(), double.PositiveInfinity);

    /// <summary>Makes menus ignore arrow keys and stick briefly. Called in each frame while these steer a character.</summary>
    public static void IgnoreKeysBriefly() =>
        (_areForSteering, _steeredAt) = (true, Clock.RealTime);

    public static void Reset() => _areForSteering = false;

    static void UpdateSteeringState()
    {
        _areForSteering =
            ReadHeldDirection() != Vector2.Zero || Clock.RealTime < _steeredAt + SecondsToLookUp;
        IgnoreHeldDirection();
    }

    static Vector2 ReadHeldDirection()
    {
        foreach (var (key, direction) in Arrows)
            if (Input.IsDown(key))
                return direction;
        // While the pointer is down, Input.Stick reports the pointer's movement, which must not move the focus.
        var stick = Input.IsPointerDown ? Vector2.Zero : Input.Stick;
        if (stick.Length() < (_held == Vector2.Zero ? StickPushThreshold : StickReleaseThreshold))
            return Vector2.Zero;
        if (MapCameraController.IsUsingGamepadStick)
            return Vector2.Zero;
        return MathF.Abs(stick.X) > MathF.Abs(stick.Y)
            ? new(MathF.Sign(stick.X), 0)
            : new(0, MathF.Sign(stick.Y));
    }
}
