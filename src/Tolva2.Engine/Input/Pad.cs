using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Turns what a pad reports into keys and a stick.</summary>
public static class Pad
{
    const float DeadZone = 0.2f;

    static readonly List<Key> Held = [];

    /// <summary>The pad that the player has used last is gone.</summary>
    public static event Action? Lost;

    /// <summary>Says how the pad is held now; counts from the next frame on. A pad that is gone holds nothing.</summary>
    /// <param name="stick">Up and right are positive.</param>
    /// <param name="down">Its arrows are the same keys as those of the keyboard.</param>
    public static void Feed(Vector2 stick, params ReadOnlySpan<Key> down)
    {
        Input.FeedStick(stick.Length() < DeadZone ? Vector2.Zero : stick);
        if (down.Length > 0)
            Input.NotePad();
        for (var i = Held.Count - 1; i >= 0; i--)
        {
            if (down.Contains(Held[i]))
                continue;
            Input.FeedKey(Held[i], isDown: false);
            Held.RemoveAt(i);
        }
        foreach (var key in down)
        {
            if (Held.Contains(key))
                continue;
            Input.FeedKey(key, isDown: true);
            Held.Add(key);
        }
    }

    internal static void Lose()
    {
        Feed(Vector2.Zero);
        if (Input.Hand == Hand.Pad)
            Safely.Raise(Lost);
    }

    internal static void Reset()
    {
        Held.Clear();
        Lost = null;
    }
}
