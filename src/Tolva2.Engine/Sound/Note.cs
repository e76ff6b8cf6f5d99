namespace Tolva2.Engine;

/// <summary>A note of a sound. Pan says from which side it is heard, from -1 (left) to 1 (right).</summary>
sealed record Note(Instrument Instrument, float Volume, float Pan)
{
    const float VibratoFrequency = 5;
    const float VibratoDelay = 0.3f;

    /// <summary>Seconds from the beginning of the sound to the start of the note.</summary>
    public float Start { get; init; }

    /// <summary>Seconds for which the note is held, without its fade-out.</summary>
    public float Length { get; init; }

    /// <summary>Pitch in semitones. 60 is middle C, and 69 is the A above it with 440 hertz.</summary>
    public float MidiPitch { get; init; }

    /// <summary>Pitch to which the note slides by its end. Equal to <see cref="MidiPitch"/> if the note does not slide.</summary>
    public float EndMidiPitch { get; init; }

    bool FadesByItself => Instrument.Decay > 0;

    /// <summary>How long the note can be heard, including its fade-out.</summary>
    public float Seconds => FadesByItself ? Instrument.Decay : Length + Instrument.Release;

    /// <summary>Returns the frequency in hertz this many seconds after the start of the note.</summary>
    public float FrequencyAt(float time)
    {
        var slid = Math.Min(1, time / Length);
        var semitones =
            MidiPitch
            + (EndMidiPitch - MidiPitch) * slid
            + Instrument.Bend * MathF.Exp(-3 * time / Instrument.BendSeconds)
            + Instrument.Vibrato
                * MathF.Sin(MathF.Tau * VibratoFrequency * time)
                * Math.Min(1, time / VibratoDelay);
        return 440 * MathF.Pow(2, (semitones - 69) / 12);
    }

    /// <summary>
    /// Returns the volume this many seconds after the start of the note. Give the multiple for an overtone, which may fade out
    /// faster.
    /// </summary>
    public float VolumeAt(float time, float frequencyMultiple = 1)
    {
        var attack = Math.Min(1, time / Instrument.Attack);
        return Volume * attack * attack * (3 - 2 * attack) * FadeAt(time, frequencyMultiple);
    }

    float FadeAt(float time, float frequencyMultiple)
    {
        if (!FadesByItself)
        {
            var left = Math.Clamp(1 - (time - Length) / Instrument.Release, 0, 1);
            return left * left * (3 - 2 * left);
        }
        var faded =
            time / Instrument.Decay * (1 + Instrument.Damping * Math.Max(0, frequencyMultiple - 1));
        // Fades by 60 decibels. The second term makes the note end at exactly 0.
        return Math.Max(0, MathF.Pow(2, -10 * faded) - MathF.Pow(2, -10) * faded);
    }
}
