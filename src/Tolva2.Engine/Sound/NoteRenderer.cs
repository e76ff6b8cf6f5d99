namespace Tolva2.Engine;

/// <summary>Makes the samples of a single note: a sine wave for each overtone, and filtered noise.</summary>
static class NoteRenderer
{
    /// <summary>Pitch and volume are calculated only once for each block of this many samples.</summary>
    public const int SamplesPerBlock = 32;
    const float MaxOvertoneHertz = 14000;

    public static float[] RenderNote(Note note)
    {
        var samples = new float[SecondsToSamples(note.Seconds)];
        foreach (var overtone in note.Instrument.Overtones)
            AddOvertone(samples, note, overtone[0], overtone[1]);
        if (note.Instrument.Air > 0)
            AddNoise(samples, note);
        return samples;
    }

    /// <summary>Returns the number of samples for this time, rounded up to whole blocks.</summary>
    public static int SecondsToSamples(float seconds) =>
        (int)MathF.Ceiling(seconds * Synthesiser.SampleRate / SamplesPerBlock) * SamplesPerBlock;

    static void AddOvertone(float[] samples, Note note, float frequencyMultiple, float volume)
    {
        var (phase, from) = (0f, 0f);
        for (var at = 0; at < samples.Length; at += SamplesPerBlock)
        {
            var frequency =
                note.FrequencyAt((float)at / Synthesiser.SampleRate) * frequencyMultiple;
            var to =
                volume
                * note.VolumeAt(
                    (float)(at + SamplesPerBlock) / Synthesiser.SampleRate,
                    frequencyMultiple
                );
            if (from == 0 && to == 0)
                return;
            var turn = frequency / Synthesiser.SampleRate;
            if (frequency < MaxOvertoneHertz)
                AddSineWave(samples.AsSpan(at, SamplesPerBlock), phase, turn, from, to);
            phase = (phase + turn * SamplesPerBlock) % 1;
            from = to;
        }
    }

    static void AddSineWave(
        Span<float> samples,
        float phase,
        float phaseStep,
        float startVolume,
        float endVolume
    )
    {
        for (var i = 0; i < SamplesPerBlock; i += Vector<float>.Count)
        {
            var steps = Vector<float>.Indices + new Vector<float>(i);
            var volume =
                new Vector<float>(startVolume)
                + steps * ((endVolume - startVolume) / SamplesPerBlock);
            var wave =
                Vector.Sin((steps * phaseStep + new Vector<float>(phase)) * MathF.Tau) * volume;
            (new Vector<float>(samples[i..]) + wave).CopyTo(samples[i..]);
        }
    }

    /// <summary>Adds noise at frequencies near the pitch. The random numbers are always the same, and so is the sound.</summary>
    static void AddNoise(float[] samples, Note note)
    {
        var noise = new Dice(1);
        var filter = new BandPassFilter(note.Instrument.AirWidth);
        var from = 0f;
        for (var at = 0; at < samples.Length; at += SamplesPerBlock)
        {
            filter.SetFrequency(note.FrequencyAt((float)at / Synthesiser.SampleRate));
            var to =
                note.Instrument.Air
                * note.VolumeAt((float)(at + SamplesPerBlock) / Synthesiser.SampleRate);
            for (var i = 0; i < SamplesPerBlock; i++)
                samples[at + i] +=
                    filter.FilterSample(noise.Next() * 2 - 1)
                    * (from + (to - from) * i / SamplesPerBlock);
            from = to;
        }
    }
}
