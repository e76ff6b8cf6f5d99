namespace Tolva2.Engine;

/// <summary>Converts the state of the gamepad into keys and a stick for <see cref="Input"/>.</summary>
public static class Pad
{
    const float DeadZone = 0.2f;

    static readonly List<Key> HeldKeys = [];

    /// <summary>Raised when the gamepad is disconnected, if it was the device that the player has used last.</summary>
    public static event Action? Disconnected;

    /// <summary>Reports the current state of the gamepad, which takes effect in the next frame.</summary>
    /// <param name="stick">Direction of the stick, where up and right are positive.</param>
    /// <param name="heldKeys">
    /// Buttons that are down. Those of the directional pad are passed as the arrow keys of the keyboard.
    /// </param>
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
        MenuFocus.CancelPress();
        FeedState(Vector2.Zero);
        if (Input.LastDevice == InputDevice.Pad)
            Safely.Raise(Disconnected);
    }

    internal static void Reset()
    {
        HeldKeys.Clear();
        Disconnected = null;
    }
}
