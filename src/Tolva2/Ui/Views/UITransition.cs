namespace Tolva2.Ui;

/// <summary>What only the caller knows about a coming and going. The view that leaves gets the same as the one that comes.</summary>
public abstract class UITransitionParams
{
    /// <summary>The view that closes stands still for a second and is gone then.</summary>
    public bool HidesOldViewAfterDelay { get; init; }
}

/// <summary>How a view comes into sight and leaves it. Without a sequence it does so at once.</summary>
public abstract class UITransition
{
    /// <summary>Seconds to come.</summary>
    public required float Duration { get; init; }

    /// <summary>Seconds to leave.</summary>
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

    /// <summary>The parameters, if they are of the kind that this transition works with.</summary>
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
