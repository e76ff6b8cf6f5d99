namespace Tolva2.Engine;

/// <summary>Tween that animates one value by calling a setter.</summary>
public sealed class ValueTween<T> : Tween
    where T : struct
{
    readonly Func<T> _get;
    readonly Action<T> _set;
    readonly Interpolator<T> _blend;
    readonly T _to;
    T _from;
    bool _hasFrom;
    Ease _ease = Tolva2.Engine.Ease.OutQuad;
    float _overshoot = Easing.DefaultOvershoot;

    internal ValueTween(Func<T> get, Action<T> set, T to, float seconds, Interpolator<T> blend)
    {
        _get = get;
        _set = set;
        _to = to;
        _blend = blend;
        Duration = seconds;
    }

    public ValueTween<T> Ease(Ease ease, float overshoot = Easing.DefaultOvershoot)
    {
        (_ease, _overshoot) = (ease, overshoot);
        return this;
    }

    /// <summary>Sets the start value, which is also applied immediately.</summary>
    public ValueTween<T> From(T value)
    {
        (_from, _hasFrom) = (value, true);
        _set(value);
        return this;
    }

    private protected override void OnBegin()
    {
        if (!_hasFrom)
            _from = _get();
    }

    private protected override void ApplyStateAt(float time)
    {
        var (loop, fraction) = GetLoopAt(time);
        var isBackwards = LoopKind == LoopKind.BackAndForth && loop % 2 == 1;
        var eased = GetEasedFraction(isBackwards ? 1 - fraction : fraction);
        if (LoopKind == LoopKind.Incremental)
            eased += loop;
        _set(_blend(_from, _to, eased));
    }

    float GetEasedFraction(float fraction) =>
        fraction switch
        {
            <= 0 => 0,
            >= 1 => 1,
            _ => Easing.Evaluate(_ease, fraction * Duration, Duration, _overshoot),
        };
}

/// <summary>Returns a value between two others: the first at fraction 0, and exactly the second at fraction 1.</summary>
delegate T Interpolator<T>(T from, T to, float fraction);

static class Interpolators
{
    public static float Interpolate(float from, float to, float fraction) =>
        fraction == 1 ? to : from + (to - from) * fraction;

    public static Vector2 Interpolate(Vector2 from, Vector2 to, float fraction) =>
        fraction == 1 ? to : from + (to - from) * fraction;

    public static Vector3 Interpolate(Vector3 from, Vector3 to, float fraction) =>
        fraction == 1 ? to : from + (to - from) * fraction;

    public static Colour Interpolate(Colour from, Colour to, float fraction) =>
        fraction == 1 ? to : from.Mix(to, fraction);
}
