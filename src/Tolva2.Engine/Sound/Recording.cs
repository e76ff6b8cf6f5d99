using System.Buffers.Binary;

namespace Tolva2.Engine;

/// <summary>A finished sound: samples of both ears in turn.</summary>
public sealed class Recording
{
    const float FullVolume = 0.16f;
    const float HighestPeak = 0.7f;
    const float LoudnessWindow = 0.1f;
    const float DeepTones = 200;
    const float BrightTones = 1500;
    public const int Ears = 2;
    const int HeaderLength = 44;

    readonly int _step;
    readonly short[] _samples;

    /// <param name="step">It keeps one of so many frames.</param>
    internal Recording(int frames, int step) =>
        (_step, _samples) = (step, new short[frames / step * Ears]);

    public ReadOnlySpan<short> Samples => _samples;

    public int Frames => _samples.Length / Ears;

    /// <summary>Frames a second.</summary>
    public int Rate => Synthesiser.Rate / _step;

    /// <summary>Makes a sound as loud as it shall be heard, whatever its tones are, but never so loud that it strains.</summary>
    internal static float GainOf(ReadOnlySpan<float> left, ReadOnlySpan<float> right, float volume)
    {
        var peak = Math.Max(Peak(left), Peak(right));
        var loudness = Math.Max(Loudness(left), Loudness(right));
        return peak == 0 ? 0 : Math.Min(FullVolume * volume / loudness, HighestPeak / peak);
    }

    /// <summary>Puts samples of both ears there.</summary>
    internal void Write(int first, ReadOnlySpan<float> left, ReadOnlySpan<float> right, float gain)
    {
        for (var i = 0; i < left.Length; i += _step)
        {
            var at = (first + i) / _step * Ears;
            _samples[at] = ToSample(left[i] * gain);
            _samples[at + 1] = ToSample(right[i] * gain);
        }
    }

    /// <summary>Writes it as a wave file.</summary>
    public void Save(string path)
    {
        var bytes = new byte[HeaderLength + _samples.Length * sizeof(short)];
        var header = bytes.AsSpan();
        "RIFF"u8.CopyTo(header);
        BinaryPrimitives.WriteInt32LittleEndian(header[4..], bytes.Length - 8);
        "WAVEfmt "u8.CopyTo(header[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(header[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(header[20..], 1);
        BinaryPrimitives.WriteInt16LittleEndian(header[22..], Ears);
        BinaryPrimitives.WriteInt32LittleEndian(header[24..], Rate);
        BinaryPrimitives.WriteInt32LittleEndian(header[28..], Rate * Ears * sizeof(short));
        BinaryPrimitives.WriteInt16LittleEndian(header[32..], Ears * sizeof(short));
        BinaryPrimitives.WriteInt16LittleEndian(header[34..], 16);
        "data"u8.CopyTo(header[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(header[40..], bytes.Length - HeaderLength);
        for (var i = 0; i < _samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(
                header[(HeaderLength + i * sizeof(short))..],
                _samples[i]
            );
        File.WriteAllBytes(path, bytes);
    }

    static short ToSample(float value) =>
        (short)MathF.Round(Math.Clamp(value, -1, 1) * short.MaxValue);

    static float Peak(ReadOnlySpan<float> samples)
    {
        var peak = 0f;
        foreach (var sample in samples)
            peak = Math.Max(peak, Math.Abs(sample));
        return peak;
    }

    /// <summary>The loudest moment as ears hear it: deep tones count less, bright ones more, and short ones hardly.</summary>
    static float Loudness(ReadOnlySpan<float> samples)
    {
        var (withoutDeep, onlyBright) = (new HighPass(DeepTones), new HighPass(BrightTones));
        var share = 1 / (LoudnessWindow * Synthesiser.Rate);
        var (power, loudest) = (0f, 0f);
        foreach (var sample in samples)
        {
            var heard = withoutDeep.Pass(sample);
            heard += onlyBright.Pass(heard) * 0.6f;
            power += (heard * heard - power) * share;
            loudest = Math.Max(loudest, power);
        }
        return MathF.Sqrt(loudest);
    }

    struct HighPass(float frequency)
    {
        readonly float _share = 1 - MathF.Exp(-MathF.Tau * frequency / Synthesiser.Rate);
        float _low;

        public float Pass(float sample)
        {
            _low += (sample - _low) * _share;
            return sample - _low;
        }
    }
}
