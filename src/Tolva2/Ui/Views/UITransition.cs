namespace Tolva2.Ui;

/// <summary>Base class for values that a transition gets from its caller. The old and the new view share one object.</summary>
public abstract class UITransitionParams
{
    /// <summary>Whether the old view stays visible for a second and then disappears, instead of playing its animation.</summary>
    public bool HidesOldViewAfterDelay { get; init; }
}

/// <summary>Base class for the animations with which a view opens and closes. Subclasses return null for no animation.</summary>
public abstract class UITransition
{
    /// <summary>Seconds that the opening takes.</summary>
    public required float Duration { get; init; }

    /// <summary>Seconds that the closing takes. By default the same as <see cref="Duration"/>.</summary>
    public float OutDuration
    {
        get => field == 0 ? Duration : field;
        init;
    }

    public abstract Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    );

    public abstract Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    );

    /// <summary>Returns the parameters, or null if they are missing or have the wrong type for this transition.</summary>
    protected T? CastParams<T>(UITransitionParams? transitionParams)
        where T : UITransitionParams
    {
        if (transitionParams is not (null or T))
            Log.Warning(
                $"Wrong transition params (of type {transitionParams.GetType().Name}) passed to {GetType().Name}"
            );
        return transitionParams as T;
    }
}

public sealed class UIFadeTransition : UITransition
{
    public override Sequence InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) => Tweens.Sequence().Append(view.FadeTo(1, Duration));

    public override Sequence OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) => Tweens.Sequence().Append(view.FadeTo(0, OutDuration));
}
