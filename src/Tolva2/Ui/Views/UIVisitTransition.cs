namespace Tolva2.Ui;

/// <summary>The marks between which a view moves: one where it is seen, one out of sight.</summary>
public abstract class UIVisitTransitionParams(Element inPosition, Element outPosition)
    : UITransitionParams
{
    public Element InPosition => inPosition;

    public Element OutPosition => outPosition;
}

/// <summary>A view slides in from out of sight, and may leave by itself after a while.</summary>
public abstract class UIVisitTransition : UITransition
{
    public Ease EaseType { get; init; } = Ease.OutCubic;

    /// <summary>Seconds before it sets out.</summary>
    public float StartDelay { get; init; } = 0.5f;

    protected Sequence Arrive(UIView view, Vector2 place) =>
        Tweens.Sequence().Append(view.GlideTo(place, Duration).Ease(EaseType).Delay(StartDelay));

    protected Tween Leave(UIView view, Vector2 place) =>
        view.GlideTo(place, OutDuration).Ease(EaseType);

    /// <summary>Where the view hangs when its middle lies on that of each mark.</summary>
    protected static (Vector2 Inside, Vector2 Outside) PlacesOf(
        UIView view,
        UIVisitTransitionParams marks
    )
    {
        Interface.Settle();
        var toView = view.AnchoredPosition - view.CanvasCentre;
        return (marks.InPosition.CanvasCentre + toView, marks.OutPosition.CanvasCentre + toView);
    }
}

public sealed class UISidePopUpTransitionParams(Element inPosition, Element outPosition)
    : UIVisitTransitionParams(inPosition, outPosition);

/// <summary>A view looks in from the side.</summary>
public sealed class UISidePopUpTransition : UIVisitTransition
{
    /// <summary>Seconds until it leaves; with 0 it stays until it is closed.</summary>
    public float ShowDuration { get; init; } = 2.5f;

    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (ParamsOf<UISidePopUpTransitionParams>(transitionParams) is not { } marks)
            return null;
        var (inside, outside) = PlacesOf(view, marks);
        view.Alpha = 1;
        view.AnchoredPosition = outside;
        var visit = Arrive(view, outside with { X = inside.X });
        return ShowDuration == 0
            ? visit
            : visit.AppendInterval(ShowDuration).Append(Leave(view, outside));
    }

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (ParamsOf<UISidePopUpTransitionParams>(transitionParams) is not { } marks)
            return null;
        var (inside, outside) = PlacesOf(view, marks);
        view.Alpha = 1;
        view.AnchoredPosition = inside;
        return Tweens
            .Sequence()
            .AppendInterval(ShowDuration)
            .Append(Leave(view, inside with { X = outside.X }));
    }
}

public sealed class UITopPopUpTransitionParams(Element inPosition, Element outPosition)
    : UIVisitTransitionParams(inPosition, outPosition)
{
    /// <summary>Called when the movement is over.</summary>
    public Action? CallBack { get; init; }

    /// <summary>Seconds until it leaves; with 0 it stays until it is closed.</summary>
    public float ShowDuration { get; init; }
}

/// <summary>A view looks in from above.</summary>
public sealed class UITopPopUpTransition : UIVisitTransition
{
    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (ParamsOf<UITopPopUpTransitionParams>(transitionParams) is not { } marks)
            return null;
        var (inside, outside) = PlacesOf(view, marks);
        view.Alpha = 1;
        view.AnchoredPosition = outside;
        var visit = Arrive(view, outside with { Y = inside.Y });
        if (marks.ShowDuration != 0)
            visit.AppendInterval(marks.ShowDuration).Append(Leave(view, outside));
        return visit.AppendCallback(() => marks.CallBack?.Invoke());
    }

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (ParamsOf<UITopPopUpTransitionParams>(transitionParams) is not { } marks)
            return null;
        var above = view.AnchoredPosition with { Y = PlacesOf(view, marks).Outside.Y };
        return Tweens
            .Sequence()
            .AppendInterval(marks.ShowDuration)
            .Append(Leave(view, above))
            .AppendCallback(() => marks.CallBack?.Invoke());
    }
}
