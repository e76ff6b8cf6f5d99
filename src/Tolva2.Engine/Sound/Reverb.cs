namespace Tolva2.Engine;

/// <summary>Adds the echo of a small room to a sound.</summary>
static class Reverb
{
    const float CombFeedback = 0.74f;
    const float Damping = 0.45f;
    const float AllPassFeedback = 0.5f;
    const float WetVolume = 0.33f;
    const int RightExtraDelay = 23;

    static readonly int[] CombDelays = [1116, 1277, 1422, 1557];
    static readonly int[] AllPassDelays = [556, 341];

    public static void AddReverb(Span<float> left, Span<float> right, float amount, bool loops)
    {
        AddReverb(left, amount, loops, extraDelay: 0);
        AddReverb(right, amount, loops, RightExtraDelay);
    }

    static void AddReverb(Span<float> samples, float amount, bool loops, int extraDelay)
    {
        var combs = Array.ConvertAll(CombDelays, length => new Delay(length + extraDelay));
        var allPasses = Array.ConvertAll(AllPassDelays, length => new Delay(length + extraDelay));
        // The end of a loop must still echo at its start. So the filters first process the whole loop once.
        if (loops)
            foreach (var sample in samples)
                ProcessSample(sample, combs, allPasses);
        for (var i = 0; i < samples.Length; i++)
            samples[i] += amount * WetVolume * ProcessSample(samples[i], combs, allPasses);
    }

    static float ProcessSample(float sample, Delay[] combs, Delay[] allPasses)
    {
        var sum = 0f;
        foreach (var comb in combs)
            sum += comb.ProcessComb(sample);
        foreach (var allPass in allPasses)
            sum = allPass.ProcessAllPass(sum);
        return sum;
    }

    sealed class Delay(int length)
    {
        readonly float[] _samples = new float[length];
        int _at;
        float _soft;

        public float ProcessComb(float sample)
        {
            var old = _samples[_at];
            _soft = old + (_soft - old) * Damping;
            Store(sample + _soft * CombFeedback);
            return old;
        }

        public float ProcessAllPass(float sample)
        {
            var old = _samples[_at];
            Store(sample + old * AllPassFeedback);
            return old - sample;
        }

        void Store(float sample)
        {
            _samples[_at] = sample;
            _at = _at + 1 == _samples.Length ? 0 : _at + 1;
        }
    }
}
