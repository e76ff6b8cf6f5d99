namespace Tolva2.Engine;

/// <summary>Filter that lets only frequencies near a given one pass. Filtered noise is equally loud at all frequencies.</summary>
sealed class BandPassFilter(float relativeBandwidth)
{
    const float NoiseVolume = 0.577f;

    float _turn;
    float _gain;
    float _volume;
    float _first;
    float _second;

    public void SetFrequency(float frequency)
    {
        frequency = Math.Min(frequency, Synthesiser.SampleRate * 0.4f);
        _turn = MathF.Tan(MathF.PI * frequency / Synthesiser.SampleRate);
        _gain = 1 / (1 + _turn * (_turn + relativeBandwidth));
        var heardShare = Math.Min(
            1,
            relativeBandwidth * frequency * MathF.PI / Synthesiser.SampleRate
        );
        _volume = relativeBandwidth / (NoiseVolume * MathF.Sqrt(2 * heardShare));
    }

    public float FilterSample(float sample)
    {
        var rest = sample - _second;
        var band = _gain * (_first + _turn * rest);
        var low = _second + _turn * band;
        _first = 2 * band - _first;
        _second = 2 * low - _second;
        return band * _volume;
    }
}
