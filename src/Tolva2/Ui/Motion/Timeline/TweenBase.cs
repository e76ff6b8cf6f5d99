namespace Tolva2.Ui;

/// <summary>Base class for a single change on the timeline of a <see cref="TweenAnimation"/>.</summary>
[UnusedInGame(Reason = "animations are made with Tweens instead")]
public abstract class TweenBase
{
    string? _guid;

    /// <summary>Seconds from the start of the animation or, if another tween is linked, from the end of that tween.</summary>
    public virtual float Delay { get; init; }

    public virtual float Duration
    {
        get;
        set
        {
            field = value;
            IsDirty = true;
        }
    }

    /// <summary>Progress of the change over time, both from 0 to 1. The progress may go beyond that range.</summary>
    public Curve Curve { get; init; } = new((0, 0), (1, 1));

    /// <summary>How often the <see cref="Curve"/> repeats within the duration.</summary>
    public int CurveRepeats { get; init; } = 1;

    /// <summary>Whether the tween is still applied if <see cref="TweenAnimation.MuteNonSelectedTweens"/> is on.</summary>
    public bool IsSelected { get; set; }

    public string NameOverride { get; init; } = "";

    public string TweenGuid => _guid ??= $"{Guid.NewGuid()}";

    /// <summary>The <see cref="TweenGuid"/> of the tween that must end before this one starts, or empty.</summary>
    public string LinkedTweenGuid
    {
        get;
        set
        {
            field = value;
            IsDirty = true;
        }
    } = "";

    /// <summary>Whether a duration or link has changed, so that the delays of linked tweens are outdated.</summary>
    public bool IsDirty { get; internal set; }

    public float TotalDelay => Delay + LinkedTweenDelay;

    internal float LinkedTweenDelay { get; set; }

    internal float EndTime => TotalDelay + Duration;

    public virtual void SetFactor(float factor) { }

    /// <summary>Applies the tween at the given time. Outside its own time span, the tween does not touch its target.</summary>
    /// <param name="deltaTime">Difference from the previous time, which is negative if the animation runs backwards.</param>
    public virtual void UpdateTween(float time, float deltaTime)
    {
        var previous = time - deltaTime;
        if (time <= TotalDelay && TotalDelay <= previous)
            SetFactor(EvaluateCurve(0));
        if (previous <= EndTime && EndTime <= time)
            SetFactor(EvaluateCurve(1));
        else if (TotalDelay < time && time < EndTime)
            SetFactor(EvaluateCurve((time - TotalDelay) / Duration));
    }

    /// <summary>
    /// Returns the value of the curve. Where one repeat ends and the next begins, the value at the end of the curve counts.
    /// </summary>
    float EvaluateCurve(float fraction)
    {
        var runs = fraction * CurveRepeats;
        return Curve.Evaluate(runs - MathF.Max(0, MathF.Ceiling(runs) - 1));
    }
}

/// <summary>Base class for tweens that change one property of a target from a start value to an end value.</summary>
[UnusedInGame(Reason = "animations are made with Tweens instead")]
public abstract class TargetedTween<TTarget, TValue> : TweenBase
{
    public required TTarget Target { get; init; }

    public TValue StartValue { get; init; } = default!;

    public TValue EndValue { get; init; } = default!;

    protected abstract TValue Property { set; }

    public override void SetFactor(float factor) => Property = Lerp(factor);

    /// <summary>Returns the value for a factor, which is 0 at the start and 1 at the end, but may go beyond that range.</summary>
    protected abstract TValue Lerp(float factor);
}

[UnusedInGame(Reason = "animations are made with Tweens instead")]
public abstract class FloatTween<T> : TargetedTween<T, float>
{
    protected override float Lerp(float factor) => StartValue + (EndValue - StartValue) * factor;
}

[UnusedInGame(Reason = "animations are made with Tweens instead")]
public abstract class Vector3Tween<T> : TargetedTween<T, Vector3>
{
    protected override Vector3 Lerp(float factor) => StartValue + (EndValue - StartValue) * factor;
}
