namespace Tolva2.Engine;

/// <summary>Lets a small, soft room answer to a sound.</summary>
static class Room
{
    const float Echo = 0.74f;
    const float Softness = 0.45f;
    const float Spread = 0.5f;
    const float WetVolume = 0.33f;
    const int RightIsLater = 23;

    static readonly int[] Walls = [1116, 1277, 1422, 1557];
    static readonly int[] Corners = [556, 341];

    public static void Answer(Span<float> left, Span<float> right, float share, bool loops)
    {
        Answer(left, share, loops, later: 0);
        Answer(right, share, loops, RightIsLater);
    }

    static void Answer(Span<float> samples, float share, bool loops, int later)
    {
        var walls = Array.ConvertAll(Walls, length => new Delay(length + later));
        var corners = Array.ConvertAll(Corners, length => new Delay(length + later));
        // A loop begins with what still rings from its end, so the room hears it once before.
        if (loops)
            foreach (var sample in samples)
                Next(sample, walls, corners);
        for (var i = 0; i < samples.Length; i++)
            samples[i] += share * WetVolume * Next(samples[i], walls, corners);
    }

    static float Next(float sample, Delay[] walls, Delay[] corners)
    {
        var sum = 0f;
        foreach (var wall in walls)
            sum += wall.Reflect(sample);
        foreach (var corner in corners)
            sum = corner.Scatter(sum);
        return sum;
    }

    sealed class Delay(int length)
    {
        readonly float[] _samples = new float[length];
        int _at;
        float _soft;

        public float Reflect(float sample)
        {
            var old = _samples[_at];
            _soft = old + (_soft - old) * Softness;
            Keep(sample + _soft * Echo);
            return old;
        }

        public float Scatter(float sample)
        {
            var old = _samples[_at];
            Keep(sample + old * Spread);
            return old - sample;
        }

        void Keep(float sample)
        {
            _samples[_at] = sample;
            _at = _at + 1 == _samples.Length ? 0 : _at + 1;
        }
    }
}
