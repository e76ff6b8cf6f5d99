namespace Tolva2.Engine;

/// <summary>Easing functions, which define how an animation speeds up and slows down.</summary>
public enum Ease
{
    Unset = 0,
    Linear = 1,
    InSine = 2,
    OutSine = 3,
    InOutSine = 4,
    InQuad = 5,
    OutQuad = 6,
    InOutQuad = 7,
    InCubic = 8,
    OutCubic = 9,
    InOutCubic = 10,
    InQuart = 11,
    OutQuart = 12,
    InOutQuart = 13,
    InQuint = 14,
    OutQuint = 15,
    InOutQuint = 16,
    InExpo = 17,
    OutExpo = 18,
    InOutExpo = 19,
    InCirc = 20,
    OutCirc = 21,
    InOutCirc = 22,
    InElastic = 23,
    OutElastic = 24,
    InOutElastic = 25,
    InBack = 26,
    OutBack = 27,
    InOutBack = 28,
    InBounce = 29,
    OutBounce = 30,
    InOutBounce = 31,
    Flash = 32,
    InFlash = 33,
    OutFlash = 34,
    InOutFlash = 35,
    INTERNAL_Zero = 36,
    INTERNAL_Custom = 37,
}

public static class Easing
{
    /// <summary>How far the Back functions go beyond the end value: this default means 10 percent.</summary>
    public const float DefaultOvershoot = 1.70158f;

    /// <summary>Returns the progress of an animation, from 0 to 1. Some functions go beyond these limits on the way.</summary>
    /// <param name="overshoot">How far the Back functions go beyond the end value, or the amplitude of the Elastic ones.</param>
    /// <param name="period">Seconds for one swing of the Elastic functions, or 0 for a fixed fraction of the duration.</param>
    public static float Evaluate(
        Ease ease,
        float time,
        float duration,
        float overshoot = DefaultOvershoot,
        float period = 0
    )
    {
        var t = duration <= 0 ? 1 : time / duration;
        return ease switch
        {
            Ease.Linear => t,
            Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
            Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
            Ease.InQuad => t * t,
            Ease.InOutQuad => InOut(t, 2),
            Ease.InCubic => In(t, 3),
            Ease.OutCubic => Out(t, 3),
            Ease.InOutCubic => InOut(t, 3),
            Ease.InQuart => In(t, 4),
            Ease.OutQuart => Out(t, 4),
            Ease.InOutQuart => InOut(t, 4),
            Ease.InQuint => In(t, 5),
            Ease.OutQuint => Out(t, 5),
            Ease.InOutQuint => InOut(t, 5),
            Ease.InExpo => InExpo(t),
            Ease.OutExpo => 1 - InExpo(1 - t),
            Ease.InOutExpo => InOut(t, InExpo),
            Ease.InCirc => InCirc(t),
            Ease.OutCirc => 1 - InCirc(1 - t),
            Ease.InOutCirc => InOut(t, InCirc),
            Ease.InElastic => DampedSwing(
                1 - t,
                1,
                overshoot,
                GetPeriodFraction(period, duration, 0.3f)
            ),
            Ease.OutElastic => 1
                + DampedSwing(t, -1, overshoot, GetPeriodFraction(period, duration, 0.3f)),
            Ease.InOutElastic => InOutElastic(
                t,
                overshoot,
                GetPeriodFraction(period, duration, 0.45f)
            ),
            Ease.InBack => InBack(t, overshoot),
            Ease.OutBack => 1 - InBack(1 - t, overshoot),
            Ease.InOutBack => t < 0.5f
                ? InBack(t * 2, overshoot * 1.525f) / 2
                : 1 - InBack(2 - t * 2, overshoot * 1.525f) / 2,
            Ease.InBounce => 1 - OutBounce(1 - t),
            Ease.OutBounce => OutBounce(t),
            Ease.InOutBounce => t < 0.5f
                ? (1 - OutBounce(1 - t * 2)) / 2
                : (1 + OutBounce(t * 2 - 1)) / 2,
            Ease.INTERNAL_Zero => 1,
            _ => -t * (t - 2),
        };
    }

    static float In(float t, int power) => MathF.Pow(t, power);

    static float Out(float t, int power) => 1 - MathF.Pow(1 - t, power);

    static float InOut(float t, int power) =>
        t < 0.5f ? In(t * 2, power) / 2 : 1 - In(2 - t * 2, power) / 2;

    static float InOut(float t, Func<float, float> curve) =>
        t < 0.5f ? curve(t * 2) / 2 : 1 - curve(2 - t * 2) / 2;

    static float InExpo(float t) =>
        t switch
        {
            <= 0 => 0,
            >= 1 => 1,
            _ => MathF.Pow(2, 10 * (t - 1)),
        };

    static float InCirc(float t) => 1 - MathF.Sqrt(MathF.Max(0, 1 - t * t));

    static float InBack(float t, float overshoot) => t * t * ((overshoot + 1) * t - overshoot);

    static float GetPeriodFraction(float period, float duration, float defaultFraction) =>
        period == 0 || duration <= 0 ? defaultFraction : period / duration;

    /// <summary>Returns a swing that starts at the given value and fades to 0 while t goes from 0 to 1.</summary>
    /// <param name="startValue">Value at the start: 1 or -1.</param>
    static float DampedSwing(float t, int startValue, float amplitude, float period)
    {
        if (t <= 0)
            return startValue;
        if (t >= 1)
            return 0;
        var shift = startValue * GetPhaseShift(ref amplitude, period);
        return amplitude * MathF.Pow(2, -10 * t) * MathF.Sin((t + shift) * MathF.Tau / period);
    }

    static float InOutElastic(float t, float amplitude, float period)
    {
        if (t <= 0)
            return 0;
        if (t >= 1)
            return 1;
        var shift = GetPhaseShift(ref amplitude, period);
        t = t * 2 - 1;
        var swing = amplitude * MathF.Sin((t - shift) * MathF.Tau / period);
        return t < 0
            ? -0.5f * MathF.Pow(2, 10 * t) * swing
            : MathF.Pow(2, -10 * t) * swing * 0.5f + 1;
    }

    static float GetPhaseShift(ref float amplitude, float period)
    {
        if (amplitude >= 1)
            return period / MathF.Tau * MathF.Asin(1 / amplitude);
        amplitude = 1;
        return period / 4;
    }

    static float OutBounce(float t)
    {
        const float height = 7.5625f;
        const float width = 2.75f;
        return t switch
        {
            < 1 / width => height * t * t,
            < 2 / width => height * (t -= 1.5f / width) * t + 0.75f,
            < 2.5f / width => height * (t -= 2.25f / width) * t + 0.9375f,
            _ => height * (t -= 2.625f / width) * t + 0.984375f,
        };
    }
}
