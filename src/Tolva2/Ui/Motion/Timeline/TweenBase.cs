namespace Tolva2.Ui;

/// <summary>One change on the time line of a <see cref="TweenAnimation"/>.</summary>
[UnusedInGame(Reason = "screens move by tweens of their own")]
public abstract class TweenBase
{
    string? _guid;

    /// <summary>From the start of the animation, or from the end of the tween to which this one is linked.</summary>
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

    /// <summary>How far the change has come at each share of its duration; it may swing over its end.</summary>
    public Curve Curve { get; init; } = new((0, 0), (1, 1));

    /// <summary>How often the curve is run through meanwhile.</summary>
    public int CurveRepeats { get; init; } = 1;

    /// <summary>Goes on when the others are muted.</summary>
    public bool IsSelected { get; set; }

    public string NameOverride { get; init; } = "";

    public string TweenGuid => _guid ??= $"{Guid.NewGuid()}";

    /// <summary>The tween after whose end this one starts; empty for none.</summary>
    public string LinkedTweenGuid
    {
        get;
        set
        {
            field = value;
            IsDirty = true;
        }
    } = "";

    /// <summary>What the links add to the delay has to be counted anew.</summary>
    public bool IsDirty { get; internal set; }

    public float TotalDelay => Delay + LinkedTweenDelay;

    internal float LinkedTweenDelay { get; set; }

    internal float EndTime => TotalDelay + Duration;

    public virtual void SetFactor(float factor) { }

    /// <summary>Touches its target only within its own time, and where a step crosses one of the ends.</summary>
    /// <param name="deltaTime">Below 0 when time runs backward.</param>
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

    /// <summary>Between two runs the curve is at its end, not at its start.</summary>
    float EvaluateCurve(float fraction)
    {
        var runs = fraction * CurveRepeats;
        return Curve.Evaluate(runs - MathF.Max(0, MathF.Ceiling(runs) - 1));
    }
}

/// <summary>Changes one property of its target.</summary>
[UnusedInGame(Reason = "screens move by tweens of their own")]
public abstract class TargetedTween<TTarget, TValue> : TweenBase
{
    public required TTarget Target { get; init; }

    public TValue StartValue { get; init; } = default!;

    public TValue EndValue { get; init; } = default!;

    protected abstract TValue Property { set; }

    public override void SetFactor(float factor) => Property = Lerp(factor);

    /// <summary>The factor may lie beyond 0 and 1.</summary>
    protected abstract TValue Lerp(float factor);
}

[UnusedInGame(Reason = "screens move by tweens of their own")]
public abstract class FloatTween<T> : TargetedTween<T, float>
{
    protected override float Lerp(float factor) => StartValue + (EndValue - StartValue) * factor;
}

[UnusedInGame(Reason = "screens move by tweens of their own")]
public abstract class Vector3Tween<T> : TargetedTween<T, Vector3>
{
    protected override Vector3 Lerp(float factor) => StartValue + (EndValue - StartValue) * factor;
}
