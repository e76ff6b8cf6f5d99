using System.Numerics;

namespace Tolva2.Engine;

/// <summary>The samples of a single note: the sum of its soft overtones and a breath of noise.</summary>
static class Tone
{
    /// <summary>Within so many samples pitch and volume move in a straight line.</summary>
    public const int Block = 32;
    const float HighestOvertone = 14000;

    public static float[] Of(Note note)
    {
        var samples = new float[ToBlock(note.Seconds)];
        foreach (var overtone in note.Instrument.Overtones)
            AddOvertone(samples, note, overtone[0], overtone[1]);
        if (note.Instrument.Air > 0)
            AddAir(samples, note);
        return samples;
    }

    /// <summary>So many samples, in whole blocks.</summary>
    public static int ToBlock(float seconds) =>
        (int)MathF.Ceiling(seconds * Synthesiser.Rate / Block) * Block;

    static void AddOvertone(float[] samples, Note note, float overtone, float volume)
    {
        var (phase, from) = (0f, 0f);
        for (var at = 0; at < samples.Length; at += Block)
        {
            var frequency = note.FrequencyAt((float)at / Synthesiser.Rate) * overtone;
            var to = volume * note.VolumeAt((float)(at + Block) / Synthesiser.Rate, overtone);
            if (from == 0 && to == 0)
                return;
            var turn = frequency / Synthesiser.Rate;
            if (frequency < HighestOvertone)
                AddWave(samples.AsSpan(at, Block), phase, turn, from, to);
            phase = (phase + turn * Block) % 1;
            from = to;
        }
    }

    static void AddWave(Span<float> samples, float phase, float turn, float from, float to)
    {
        for (var i = 0; i < Block; i += Vector<float>.Count)
        {
            var steps = Vector<float>.Indices + new Vector<float>(i);
            var volume = new Vector<float>(from) + steps * ((to - from) / Block);
            var wave = Vector.Sin((steps * turn + new Vector<float>(phase)) * MathF.Tau) * volume;
            (new Vector<float>(samples[i..]) + wave).CopyTo(samples[i..]);
        }
    }

    /// <summary>Noise that is let through around the pitch; the same one each time.</summary>
    static void AddAir(float[] samples, Note note)
    {
        var noise = new Dice(1);
        var filter = new BandFilter(note.Instrument.AirWidth);
        var from = 0f;
        for (var at = 0; at < samples.Length; at += Block)
        {
            filter.Tune(note.FrequencyAt((float)at / Synthesiser.Rate));
            var to = note.Instrument.Air * note.VolumeAt((float)(at + Block) / Synthesiser.Rate);
            for (var i = 0; i < Block; i++)
                samples[at + i] +=
                    filter.Pass(noise.Next() * 2 - 1) * (from + (to - from) * i / Block);
            from = to;
        }
    }
}
