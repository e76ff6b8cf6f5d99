using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What can be pressed on a pad. The letters are those of the four buttons on the right, from below.</summary>
[Flags]
public enum PadButtons
{
    None = 0,
    A = 1,
    B = 2,
    X = 4,
    Y = 8,
    Start = 16,
    Left = 32,
    Right = 64,
    Up = 128,
    Down = 256,
}

/// <summary>Turns what a pad reports into keys and a stick.</summary>
public static class Pad
{
    const float DeadZone = 0.2f;

    static readonly (PadButtons Button, Key Key)[] Keys =
    [
        (PadButtons.A, Key.PadA),
        (PadButtons.B, Key.PadB),
        (PadButtons.X, Key.PadX),
        (PadButtons.Y, Key.PadY),
        (PadButtons.Start, Key.PadStart),
        (PadButtons.Left, Key.Left),
        (PadButtons.Right, Key.Right),
        (PadButtons.Up, Key.Up),
        (PadButtons.Down, Key.Down),
    ];

    static PadButtons _down;

    /// <summary>Says how the pad is held now; counts from the next frame on. A pad that is gone holds nothing.</summary>
    /// <param name="stick">Up and right are positive.</param>
    public static void Feed(Vector2 stick, PadButtons down)
    {
        Input.FeedStick(stick.Length() < DeadZone ? Vector2.Zero : stick);
        foreach (var (button, key) in Keys)
            if (((down ^ _down) & button) != 0)
                Input.FeedKey(key, isDown: (down & button) != 0);
        _down = down;
    }

    internal static void Reset() => _down = PadButtons.None;
}
