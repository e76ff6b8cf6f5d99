using System.Numerics;

namespace Tolva2.Engine;

/// <summary>The samples of a single note: the sum of its soft overtones and a breath of noise.</summary>
static class NoteRenderer
{
    /// <summary>Within so many samples pitch and volume move in a straight line.</summary>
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

    /// <summary>So many samples, in whole blocks.</summary>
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

    /// <summary>Noise that is let through around the pitch; the same one each time.</summary>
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
