using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Turns what a pad reports into keys and a stick.</summary>
public static class Pad
{
    const float DeadZone = 0.2f;

    static readonly List<Key> HeldKeys = [];

    /// <summary>The pad that the player has used last is gone.</summary>
    public static event Action? Lost;

    /// <summary>Says how the pad is held now; counts from the next frame on. A pad that is gone holds nothing.</summary>
    /// <param name="stick">Up and right are positive.</param>
    /// <param name="heldKeys">Its arrows are the same keys as those of the keyboard.</param>
    public static void FeedState(Vector2 stick, params ReadOnlySpan<Key> heldKeys)
    {
        Input.FeedStick(stick.Length() < DeadZone ? Vector2.Zero : stick);
        if (heldKeys.Length > 0)
            Input.MarkPadUsed();
        for (var i = HeldKeys.Count - 1; i >= 0; i--)
        {
            if (heldKeys.Contains(HeldKeys[i]))
                continue;
            Input.FeedKey(HeldKeys[i], isDown: false);
            HeldKeys.RemoveAt(i);
        }
        foreach (var key in heldKeys)
        {
            if (HeldKeys.Contains(key))
                continue;
            Input.FeedKey(key, isDown: true);
            HeldKeys.Add(key);
        }
    }

    internal static void HandleDisconnect()
    {
        FeedState(Vector2.Zero);
        if (Input.LastDevice == InputDevice.Pad)
            Safely.Raise(Lost);
    }

    internal static void Reset()
    {
        HeldKeys.Clear();
        Lost = null;
    }
}
