using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What a pad reports: its stick, and a bit for each button that is down.</summary>
readonly record struct PadReading(Vector2 Stick, int ButtonMask);

/// <summary>Several pads may be there, or receivers without one. Only the one that was moved last counts.</summary>
sealed class ActivePadTracker
{
    /// <summary>A stick at rest trembles so far.</summary>
    const float StickNoise = 0.15f;

    readonly Dictionary<int, PadReading> _lastReadings = [];

    /// <summary>Its number, once one was moved.</summary>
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

    /// <summary>The pad is off, or out of reach.</summary>
    /// <returns>Whether it was the one that counts.</returns>
    public bool RemovePad(int pad)
    {
        _lastReadings.Remove(pad);
        if (ActivePadNumber != pad)
            return false;
        ActivePadNumber = null;
        return true;
    }
}
