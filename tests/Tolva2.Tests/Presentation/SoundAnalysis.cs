namespace Tolva2.Tests.Presentation;

/// <summary>Measures how loud, high and shrill a sound is for a listener.</summary>
public sealed class SoundAnalysis
{
    const int WindowLength = 4096;
    const float ShrillAboveHertz = 5000;

    readonly int _rate;
    readonly float[] _samples;
    readonly double[] _spectrum = new double[WindowLength / 2];

    public SoundAnalysis(SoundClip recording)
    {
        _rate = recording.SampleRate;
        _samples = new float[recording.SampleFrameCount];
        for (var i = 0; i < _samples.Length; i++)
        {
            var (left, right) = (recording.Samples[i * 2], recording.Samples[i * 2 + 1]);
            Peak = Math.Max(Peak, Math.Max(Math.Abs((int)left), Math.Abs((int)right)) / 32768f);
            _samples[i] = (left + right) / 65536f;
        }
        var loudest = 0.0;
        for (var start = 0; start < _samples.Length; start += WindowLength / 2)
            loudest = Math.Max(loudest, AnalyseWindow(start));
        Loudness = (float)(10 * Math.Log10(loudest));
    }

    public float Peak { get; }

    /// <summary>Volume of the loudest moment in decibels. Very low and very high tones count less, as for human ears.</summary>
    public float Loudness { get; }

    /// <summary>Average frequency in hertz, weighted by volume.</summary>
    public float Pitch =>
        (float)(
            _spectrum.Select((power, i) => power * i * _rate / WindowLength).Sum() / _spectrum.Sum()
        );

    /// <summary>Fraction of the sound above 5,000 hertz, from 0 to 1.</summary>
    public float Shrillness =>
        (float)(
            _spectrum.Skip((int)(ShrillAboveHertz * WindowLength / _rate)).Sum() / _spectrum.Sum()
        );

    /// <summary>The larger amplitude of the first and the last sample. If it is not almost 0, there is a click.</summary>
    public float EdgeAmplitude => Math.Max(Math.Abs(_samples[0]), Math.Abs(_samples[^1]));

    /// <summary>Jump from the last sample back to the first one, divided by the largest jump within the loop.</summary>
    public float LoopSeamJump =>
        Math.Abs(_samples[0] - _samples[^1])
        / _samples.Zip(_samples.Skip(1), (one, next) => Math.Abs(next - one)).Max();

    double AnalyseWindow(int startFrame)
    {
        var window = new Complex[WindowLength];
        for (var i = 0; i < WindowLength && startFrame + i < _samples.Length; i++)
            window[i] =
                _samples[startFrame + i] * (1 - Math.Cos(2 * Math.PI * (i + 0.5) / WindowLength));
        Transform(window);
        var heard = 0.0;
        for (var i = 1; i < WindowLength / 2; i++)
        {
            var power =
                2
                * Math.Pow(window[i].Magnitude / WindowLength, 2)
                * GetHearingWeight(i * _rate / WindowLength);
            _spectrum[i] += power;
            heard += power;
        }
        return heard;
    }

    /// <summary>Returns a factor for the power of a tone: the A-weighting that sound level meters use.</summary>
    static double GetHearingWeight(double hertz)
    {
        var f = hertz * hertz;
        var weight =
            1.2589
            * (148693636.0 * f * f)
            / ((f + 424.36) * Math.Sqrt((f + 11599.29) * (f + 544496.41)) * (f + 148693636.0));
        return weight * weight;
    }

    static void Transform(Span<Complex> values)
    {
        for (int i = 1, other = 0; i < values.Length; i++)
        {
            var bit = values.Length >> 1;
            for (; (other & bit) != 0; bit >>= 1)
                other ^= bit;
            other ^= bit;
            if (i < other)
                (values[i], values[other]) = (values[other], values[i]);
        }
        for (var half = 1; half < values.Length; half *= 2)
        for (var k = 0; k < half; k++)
        {
            var turn = Complex.FromPolarCoordinates(1, -Math.PI * k / half);
            for (var i = k; i < values.Length; i += half * 2)
            {
                var turned = turn * values[i + half];
                (values[i], values[i + half]) = (values[i] + turned, values[i] - turned);
            }
        }
    }
}
