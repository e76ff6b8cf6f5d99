namespace Tolva2.Engine;

/// <summary>State of a gamepad: its left stick, and one bit for each button that is down.</summary>
readonly record struct PadReading(Vector2 Stick, int ButtonMask);

/// <summary>
/// Finds out which gamepad the player uses: the one whose stick or buttons changed last. Wireless receivers can appear as
/// gamepads even if none is switched on.
/// </summary>
sealed class ActivePadTracker
{
    /// <summary>Smaller movements of a stick are ignored, because a stick is never completely still.</summary>
    const float StickNoise = 0.15f;

    readonly Dictionary<int, PadReading> _lastReadings = [];

    /// <summary>Number of the gamepad that the player uses, or null if there is none.</summary>
    public int? ActivePadNumber { get; private set; }

    public void UpdatePad(int pad, PadReading reading)
    {
        var seen = _lastReadings.GetValueOrDefault(pad);
        if (
            reading.ButtonMask == seen.ButtonMask
            && Vector2.Distance(reading.Stick, seen.Stick) < StickNoise
        )
            return;
        _lastReadings[pad] = reading;
        ActivePadNumber = pad;
    }

    /// <summary>Forgets a gamepad that is not connected any more.</summary>
    /// <returns>Whether it was the gamepad that the player uses.</returns>
    public bool RemovePad(int pad)
    {
        _lastReadings.Remove(pad);
        if (ActivePadNumber != pad)
            return false;
        ActivePadNumber = null;
        return true;
    }
}
