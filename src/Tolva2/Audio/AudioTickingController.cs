namespace Tolva2.Audio;

/// <summary>Ticks at each whole percent of a rising value, higher and higher.</summary>
public sealed class AudioTickingController(string soundName)
{
    const int PercentPerTone = 10;

    /// <summary>Semitones above the first tone.</summary>
    static readonly int[] Scale = [0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24];

    int _lastPercent;

    public void UpdateValue(float value)
    {
        var percent = (int)MathF.Floor(value * 100);
        if (percent == _lastPercent)
            return;
        _lastPercent = percent;
        Feedback.Play(soundName, Scale.GetClamped(percent / PercentPerTone));
    }
}
