using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Makes single steps of arrows and stick, and more of them while one is held.</summary>
static class MenuSteps
{
    const float StickPushed = 0.6f;
    const float StickReleased = 0.3f;
    const float FirstRepeat = 0.45f;
    const float NextRepeat = 0.12f;

    static readonly (Key Key, Vector2 Direction)[] Arrows =
    [
        (Key.Left, -Vector2.UnitX),
        (Key.Right, Vector2.UnitX),
        (Key.Down, -Vector2.UnitY),
        (Key.Up, Vector2.UnitY),
    ];

    /// <summary>The time that somebody who was still steering needs to see a menu.</summary>
    const float SecondsToLookUp = 0.4f;

    static Vector2 _held;
    static double _repeatAt;
    static double _steeredAt = double.NegativeInfinity;
    static bool _areForSteering;

    /// <summary>Whether somebody wants to choose with them.</summary>
    public static bool AreMeant => !_areForSteering && ArePushed;

    /// <summary>Whether the player has a hand on them, if only to steer.</summary>
    public static bool AreUsed =>
        ArePushed || (_areForSteering && !Input.IsPointerDown && IsSteered);

    static bool ArePushed =>
        Held() != Vector2.Zero || Array.Exists(Arrows, static arrow => Input.WasPressed(arrow.Key));

    static bool IsSteered => Input.Axis("Horizontal") != 0 || Input.Axis("Vertical") != 0;

    /// <summary>The step that is due in this frame, if any.</summary>
    public static Vector2 Next()
    {
        if (_areForSteering)
        {
            LookUp();
            return Vector2.Zero;
        }
        var before = _held;
        var step = _held = Held();
        var isNew = step != before && step != Vector2.Zero;
        // An arrow may come and go within a frame; what the system repeats is left to our own pace.
        foreach (var (key, direction) in Arrows)
            if (Input.WasPressed(key) && (direction != before || Input.WasReleased(key)))
                (isNew, step) = (true, direction);
        if (!isNew && Clock.RealTime < _repeatAt)
            return Vector2.Zero;
        _repeatAt = Clock.RealTime + (isNew ? FirstRepeat : NextRepeat);
        return step;
    }

    /// <summary>What is held now belongs to somebody else until it is let go.</summary>
    public static void Overlook() => (_held, _repeatAt) = (Held(), double.PositiveInfinity);

    /// <summary>
    /// Arrows and stick steer something. They choose nothing until they were let go once, and a moment has passed.
    /// </summary>
    public static void LeaveToSteering() => (_areForSteering, _steeredAt) = (true, Clock.RealTime);

    public static void Reset() => _areForSteering = false;

    static void LookUp()
    {
        _areForSteering = Held() != Vector2.Zero || Clock.RealTime < _steeredAt + SecondsToLookUp;
        Overlook();
    }

    static Vector2 Held()
    {
        foreach (var (key, direction) in Arrows)
            if (Input.IsDown(key))
                return direction;
        // A held pointer can be a stick too, but not one for menus.
        var stick = Input.IsPointerDown ? Vector2.Zero : Input.Stick;
        if (stick.Length() < (_held == Vector2.Zero ? StickPushed : StickReleased))
            return Vector2.Zero;
        if (MapHand.TakesStick)
            return Vector2.Zero;
        return MathF.Abs(stick.X) > MathF.Abs(stick.Y)
            ? new(MathF.Sign(stick.X), 0)
            : new(0, MathF.Sign(stick.Y));
    }
}
