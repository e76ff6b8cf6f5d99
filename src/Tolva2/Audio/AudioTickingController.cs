namespace Tolva2.Audio;

/// <summary>Plays a tick for each percent by which a value has risen, such as a filling progress bar.</summary>
public sealed class AudioTickingController(string soundName)
{
    const int PercentPerTone = 10;

    /// <summary>Pitch for each 10 percent of the value, in semitones above the first tick.</summary>
    static readonly int[] Scale = [0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24];

    int _lastPercent;

    /// <summary>Call this method whenever the value has changed. The value runs from 0 to 1.</summary>
    public void UpdateValue(float value)
    {
        var percent = (int)MathF.Floor(value * 100);
        if (percent == _lastPercent)
            return;
        _lastPercent = percent;
        Feedback.Play(soundName, Scale.GetClamped(percent / PercentPerTone));
    }
}
