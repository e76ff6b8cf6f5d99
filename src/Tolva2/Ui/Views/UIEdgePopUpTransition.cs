namespace Tolva2.Ui;

/// <summary>Two elements that mark where the view is while it is shown, and where it is while it is hidden.</summary>
[UnusedInGame(Reason = "no view uses this transition")]
public abstract class UIEdgePopUpTransitionParams(Element inPosition, Element outPosition)
    : UITransitionParams
{
    public Element InPosition => inPosition;

    public Element OutPosition => outPosition;
}

/// <summary>Base class for transitions that slide a view in from an edge of the screen, and out again after some time.</summary>
[UnusedInGame(Reason = "no view uses this transition")]
public abstract class UIEdgePopUpTransition : UITransition
{
    public Ease EaseType { get; init; } = Ease.OutCubic;

    /// <summary>Seconds before the view starts to slide in.</summary>
    public float StartDelay { get; init; } = 0.5f;

    /// <summary>Direction of the movement: (1, 0) for horizontal or (0, 1) for vertical.</summary>
    protected abstract Vector2 SlideAxis { get; }

    /// <summary>Returns the animation that slides the view in.</summary>
    /// <param name="secondsShown">Seconds until the view slides out again. 0 leaves it open until it is closed.</param>
    protected Sequence SlideIn(
        UIView view,
        UIEdgePopUpTransitionParams positions,
        float secondsShown
    )
    {
        var (inside, outside) = GetInAndOutPositions(view, positions);
        view.Alpha = 1;
        view.AnchoredPosition = outside;
        var visit = Tweens
            .Sequence()
            .Append(SlideAlongAxis(view, outside, inside, Duration).Delay(StartDelay));
        return secondsShown == 0
            ? visit
            : visit
                .AppendInterval(secondsShown)
                .Append(SlideAlongAxis(view, outside, outside, OutDuration));
    }

    protected Sequence SlideOut(UIView view, UIEdgePopUpTransitionParams positions, float delay) =>
        Tweens
            .Sequence()
            .AppendInterval(delay)
            .Append(
                SlideAlongAxis(
                    view,
                    view.AnchoredPosition,
                    GetInAndOutPositions(view, positions).Outside,
                    OutDuration
                )
            );

    /// <summary>Returns the anchored positions at which the view is centred on each of the two given elements.</summary>
    protected static (Vector2 Inside, Vector2 Outside) GetInAndOutPositions(
        UIView view,
        UIEdgePopUpTransitionParams positions
    )
    {
        UserInterface.UpdateLayout();
        var toView = view.AnchoredPosition - view.CanvasCentre;
        return (
            positions.InPosition.CanvasCentre + toView,
            positions.OutPosition.CanvasCentre + toView
        );
    }

    ValueTween<Vector2> SlideAlongAxis(UIView view, Vector2 from, Vector2 to, float seconds) =>
        view.GlideTo(from + (to - from) * SlideAxis, seconds).Ease(EaseType);
}

[UnusedInGame(Reason = "no view uses this transition")]
public sealed class UISidePopUpTransitionParams(Element inPosition, Element outPosition)
    : UIEdgePopUpTransitionParams(inPosition, outPosition);

/// <summary>Slides a view in from the left or right.</summary>
[UnusedInGame(Reason = "no view uses this transition")]
public sealed class UISidePopUpTransition : UIEdgePopUpTransition
{
    /// <summary>Seconds until the view slides out again. 0 leaves it open until it is closed.</summary>
    public float ShowDuration { get; init; } = 2.5f;

    protected override Vector2 SlideAxis => Vector2.UnitX;

    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        CastParams<UISidePopUpTransitionParams>(transitionParams) is { } marks
            ? SlideIn(view, marks, ShowDuration)
            : null;

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (CastParams<UISidePopUpTransitionParams>(transitionParams) is not { } marks)
            return null;
        view.Alpha = 1;
        view.AnchoredPosition = GetInAndOutPositions(view, marks).Inside;
        return SlideOut(view, marks, ShowDuration);
    }
}

[UnusedInGame(Reason = "no view uses this transition")]
public sealed class UITopPopUpTransitionParams(Element inPosition, Element outPosition)
    : UIEdgePopUpTransitionParams(inPosition, outPosition)
{
    /// <summary>Callback that runs each time that the view has finished sliding in or out.</summary>
    public Action? CallBack { get; init; }

    /// <summary>Seconds until the view slides out again. 0 leaves it open until it is closed.</summary>
    public float ShowDuration { get; init; }
}

/// <summary>Slides a view in from above.</summary>
[UnusedInGame(Reason = "no view uses this transition")]
public sealed class UITopPopUpTransition : UIEdgePopUpTransition
{
    protected override Vector2 SlideAxis => Vector2.UnitY;

    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        CastParams<UITopPopUpTransitionParams>(transitionParams) is { } marks
            ? SlideIn(view, marks, marks.ShowDuration)
                .AppendCallback(() => marks.CallBack?.Invoke())
            : null;

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        CastParams<UITopPopUpTransitionParams>(transitionParams) is { } marks
            ? SlideOut(view, marks, marks.ShowDuration)
                .AppendCallback(() => marks.CallBack?.Invoke())
            : null;
}
