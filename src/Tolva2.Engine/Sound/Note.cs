namespace Tolva2.Engine;

/// <summary>One tone in its place. Pitches count semitones, 69 is the A above the middle C. Sides go from -1 to 1.</summary>
sealed record Note(Instrument Instrument, float Volume, float Pan)
{
    const float VibratoFrequency = 5;
    const float VibratoDelay = 0.3f;

    /// <summary>In seconds, as is the length.</summary>
    public float Start { get; init; }
    public float Length { get; init; }
    public float MidiPitch { get; init; }

    /// <summary>Where it slides to.</summary>
    public float EndMidiPitch { get; init; }

    bool IsStruck => Instrument.Decay > 0;

    /// <summary>How long it is heard.</summary>
    public float Seconds => IsStruck ? Instrument.Decay : Length + Instrument.Release;

    /// <summary>Hertz at a time since its start.</summary>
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

    /// <summary>Volume of an overtone at a time since its start; 0 at both ends.</summary>
    public float VolumeAt(float time, float frequencyMultiple = 1)
    {
        var attack = Math.Min(1, time / Instrument.Attack);
        return Volume * attack * attack * (3 - 2 * attack) * FadeAt(time, frequencyMultiple);
    }

    float FadeAt(float time, float frequencyMultiple)
    {
        if (!IsStruck)
        {
            var left = Math.Clamp(1 - (time - Length) / Instrument.Release, 0, 1);
            return left * left * (3 - 2 * left);
        }
        var faded =
            time / Instrument.Decay * (1 + Instrument.Damping * Math.Max(0, frequencyMultiple - 1));
        // Sixty decibels down, and from there to nothing.
        return Math.Max(0, MathF.Pow(2, -10 * faded) - MathF.Pow(2, -10) * faded);
    }
}
