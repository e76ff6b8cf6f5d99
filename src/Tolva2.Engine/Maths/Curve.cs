namespace Tolva2.Engine;

/// <summary>A smooth curve through given points, for values that change over time.</summary>
public sealed class Curve
{
    readonly Key[] _keys;

    /// <summary>Creates a curve through these points, which must be sorted by time. It has no corners at the points.</summary>
    public Curve(params (float Time, float Value)[] points)
    {
        if (points.Length == 0)
            throw new ArgumentException("A curve needs a point", nameof(points));
        _keys = new Key[points.Length];
        for (var i = 0; i < points.Length; i++)
        {
            var before = points[Math.Max(0, i - 1)];
            var after = points[Math.Min(points.Length - 1, i + 1)];
            var slope =
                after.Time == before.Time
                    ? 0
                    : (after.Value - before.Value) / (after.Time - before.Time);
            _keys[i] = new(points[i].Time, points[i].Value, slope, slope);
        }
    }

    public Curve(params Key[] keys) => _keys = keys;

    public readonly record struct Key(float Time, float Value, float SlopeIn, float SlopeOut);

    public float Evaluate(float time)
    {
        if (time <= _keys[0].Time)
            return _keys[0].Value;
        for (var i = 1; i < _keys.Length; i++)
            if (time < _keys[i].Time)
                return Interpolate(_keys[i - 1], _keys[i], time);
        return _keys[^1].Value;
    }

    static float Interpolate(Key a, Key b, float time)
    {
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var (t2, t3) = (t * t, t * t * t);
        return (2 * t3 - 3 * t2 + 1) * a.Value
            + (t3 - 2 * t2 + t) * length * a.SlopeOut
            + (3 * t2 - 2 * t3) * b.Value
            + (t3 - t2) * length * b.SlopeIn;
    }
}
