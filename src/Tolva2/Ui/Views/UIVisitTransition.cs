namespace Tolva2.Ui;

/// <summary>The marks between which a view moves: one where it is seen, one out of sight.</summary>
[NotReached(Reason = "nothing looks in from the side")]
public abstract class UIVisitTransitionParams(Element inPosition, Element outPosition)
    : UITransitionParams
{
    public Element InPosition => inPosition;

    public Element OutPosition => outPosition;
}

/// <summary>A view slides in from out of sight, and may leave by itself after a while.</summary>
[NotReached(Reason = "nothing looks in from the side")]
public abstract class UIVisitTransition : UITransition
{
    public Ease EaseType { get; init; } = Ease.OutCubic;

    /// <summary>Seconds before it sets out.</summary>
    public float StartDelay { get; init; } = 0.5f;

    /// <summary>The only direction in which the view moves.</summary>
    protected abstract Vector2 Axis { get; }

    /// <param name="stay">Seconds until it leaves; with 0 it stays until it is closed.</param>
    protected Sequence Arrive(UIView view, UIVisitTransitionParams marks, float stay)
    {
        var (inside, outside) = PlacesOf(view, marks);
        view.Alpha = 1;
        view.AnchoredPosition = outside;
        var visit = Tweens
            .Sequence()
            .Append(Slide(view, outside, inside, Duration).Delay(StartDelay));
        return stay == 0
            ? visit
            : visit.AppendInterval(stay).Append(Slide(view, outside, outside, OutDuration));
    }

    protected Sequence Leave(UIView view, UIVisitTransitionParams marks, float stay) =>
        Tweens
            .Sequence()
            .AppendInterval(stay)
            .Append(Slide(view, view.AnchoredPosition, PlacesOf(view, marks).Outside, OutDuration));

    /// <summary>Where the view hangs when its middle lies on that of each mark.</summary>
    protected static (Vector2 Inside, Vector2 Outside) PlacesOf(
        UIView view,
        UIVisitTransitionParams marks
    )
    {
        UserInterface.UpdateLayout();
        var toView = view.AnchoredPosition - view.CanvasCentre;
        return (marks.InPosition.CanvasCentre + toView, marks.OutPosition.CanvasCentre + toView);
    }

    ValueTween<Vector2> Slide(UIView view, Vector2 from, Vector2 to, float seconds) =>
        view.GlideTo(from + (to - from) * Axis, seconds).Ease(EaseType);
}

[NotReached(Reason = "nothing looks in from the side")]
public sealed class UISidePopUpTransitionParams(Element inPosition, Element outPosition)
    : UIVisitTransitionParams(inPosition, outPosition);

/// <summary>A view looks in from the side.</summary>
[NotReached(Reason = "nothing looks in from the side")]
public sealed class UISidePopUpTransition : UIVisitTransition
{
    /// <summary>Seconds until it leaves; with 0 it stays until it is closed.</summary>
    public float ShowDuration { get; init; } = 2.5f;

    protected override Vector2 Axis => Vector2.UnitX;

    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        ParamsOf<UISidePopUpTransitionParams>(transitionParams) is { } marks
            ? Arrive(view, marks, ShowDuration)
            : null;

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (ParamsOf<UISidePopUpTransitionParams>(transitionParams) is not { } marks)
            return null;
        view.Alpha = 1;
        view.AnchoredPosition = PlacesOf(view, marks).Inside;
        return Leave(view, marks, ShowDuration);
    }
}

[NotReached(Reason = "nothing looks in from above")]
public sealed class UITopPopUpTransitionParams(Element inPosition, Element outPosition)
    : UIVisitTransitionParams(inPosition, outPosition)
{
    /// <summary>Called when the movement is over.</summary>
    public Action? CallBack { get; init; }

    /// <summary>Seconds until it leaves; with 0 it stays until it is closed.</summary>
    public float ShowDuration { get; init; }
}

/// <summary>A view looks in from above.</summary>
[NotReached(Reason = "nothing looks in from above")]
public sealed class UITopPopUpTransition : UIVisitTransition
{
    protected override Vector2 Axis => Vector2.UnitY;

    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        ParamsOf<UITopPopUpTransitionParams>(transitionParams) is { } marks
            ? Arrive(view, marks, marks.ShowDuration).AppendCallback(() => marks.CallBack?.Invoke())
            : null;

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        ParamsOf<UITopPopUpTransitionParams>(transitionParams) is { } marks
            ? Leave(view, marks, marks.ShowDuration).AppendCallback(() => marks.CallBack?.Invoke())
            : null;
}
