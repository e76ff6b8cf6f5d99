using System.Buffers.Binary;

namespace Tolva2.Engine;

/// <summary>The finished samples of a sound in stereo, left and right in turn.</summary>
public sealed class SoundClip
{
    const float TargetLoudness = 0.16f;
    const float MaxPeak = 0.7f;
    const float LoudnessWindowSeconds = 0.1f;
    const float DeepToneHertz = 200;
    const float BrightToneHertz = 1500;
    public const int ChannelCount = 2;
    const int HeaderLength = 44;

    readonly int _step;
    readonly short[] _samples;

    /// <param name="downsampleFactor">Of this many frames, only one is stored. 1 stores all of them.</param>
    internal SoundClip(int frames, int downsampleFactor) =>
        (_step, _samples) = (downsampleFactor, new short[frames / downsampleFactor * ChannelCount]);

    public ReadOnlySpan<short> Samples => _samples;

    /// <summary>Number of stored frames. A frame has two samples, one for each ear.</summary>
    public int SampleFrameCount => _samples.Length / ChannelCount;

    /// <summary>Stored frames per second.</summary>
    public int SampleRate => Synthesiser.SampleRate / _step;

    /// <summary>
    /// Returns the factor that makes a sound as loud as wanted, whatever notes it has. The factor is limited, so that peaks are
    /// not distorted. 0 if the sound is silent.
    /// </summary>
    internal static float GetNormalizationGain(
        ReadOnlySpan<float> left,
        ReadOnlySpan<float> right,
        float volume
    )
    {
        var peak = Math.Max(GetPeak(left), GetPeak(right));
        var loudness = Math.Max(GetLoudness(left), GetLoudness(right));
        return peak == 0 ? 0 : Math.Min(TargetLoudness * volume / loudness, MaxPeak / peak);
    }

    /// <summary>Stores samples from this frame on, multiplied by the gain.</summary>
    internal void WriteSamples(
        int firstFrame,
        ReadOnlySpan<float> left,
        ReadOnlySpan<float> right,
        float gain
    )
    {
        for (var i = 0; i < left.Length; i += _step)
        {
            var at = (firstFrame + i) / _step * ChannelCount;
            _samples[at] = ToSample(left[i] * gain);
            _samples[at + 1] = ToSample(right[i] * gain);
        }
    }

    /// <summary>Saves the sound as a WAV file.</summary>
    public void Save(string path)
    {
        var bytes = new byte[HeaderLength + _samples.Length * sizeof(short)];
        var header = bytes.AsSpan();
        "RIFF"u8.CopyTo(header);
        BinaryPrimitives.WriteInt32LittleEndian(header[4..], bytes.Length - 8);
        "WAVEfmt "u8.CopyTo(header[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(header[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(header[20..], 1);
        BinaryPrimitives.WriteInt16LittleEndian(header[22..], ChannelCount);
        BinaryPrimitives.WriteInt32LittleEndian(header[24..], SampleRate);
        BinaryPrimitives.WriteInt32LittleEndian(
            header[28..],
            SampleRate * ChannelCount * sizeof(short)
        );
        BinaryPrimitives.WriteInt16LittleEndian(header[32..], ChannelCount * sizeof(short));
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

    static float GetPeak(ReadOnlySpan<float> samples)
    {
        var peak = 0f;
        foreach (var sample in samples)
            peak = Math.Max(peak, Math.Abs(sample));
        return peak;
    }

    /// <summary>
    /// Returns how loud the loudest moment is for human ears, which hear high notes better than low ones. Very short peaks hardly
    /// count.
    /// </summary>
    static float GetLoudness(ReadOnlySpan<float> samples)
    {
        var (withoutDeep, onlyBright) = (
            new HighPassFilter(DeepToneHertz),
            new HighPassFilter(BrightToneHertz)
        );
        var share = 1 / (LoudnessWindowSeconds * Synthesiser.SampleRate);
        var (power, loudest) = (0f, 0f);
        foreach (var sample in samples)
        {
            var heard = withoutDeep.FilterSample(sample);
            heard += onlyBright.FilterSample(heard) * 0.6f;
            power += (heard * heard - power) * share;
            loudest = Math.Max(loudest, power);
        }
        return MathF.Sqrt(loudest);
    }

    struct HighPassFilter(float frequency)
    {
        readonly float _share = 1 - MathF.Exp(-MathF.Tau * frequency / Synthesiser.SampleRate);
        float _low;

        public float FilterSample(float sample)
        {
            _low += (sample - _low) * _share;
            return sample - _low;
        }
    }
}
