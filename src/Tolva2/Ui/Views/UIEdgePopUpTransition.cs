namespace Tolva2.Ui;

/// <summary>The marks between which a view moves: one where it is seen, one out of sight.</summary>
[UnusedInGame(Reason = "nothing looks in from the side")]
public abstract class UIEdgePopUpTransitionParams(Element inPosition, Element outPosition)
    : UITransitionParams
{
    public Element InPosition => inPosition;

    public Element OutPosition => outPosition;
}

/// <summary>A view slides in from out of sight, and may leave by itself after a while.</summary>
[UnusedInGame(Reason = "nothing looks in from the side")]
public abstract class UIEdgePopUpTransition : UITransition
{
    public Ease EaseType { get; init; } = Ease.OutCubic;

    /// <summary>Seconds before it sets out.</summary>
    public float StartDelay { get; init; } = 0.5f;

    /// <summary>The only direction in which the view moves.</summary>
    protected abstract Vector2 SlideAxis { get; }

    /// <param name="secondsShown">Seconds until it leaves; with 0 it stays until it is closed.</param>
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

    /// <summary>Where the view hangs when its middle lies on that of each mark.</summary>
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

[UnusedInGame(Reason = "nothing looks in from the side")]
public sealed class UISidePopUpTransitionParams(Element inPosition, Element outPosition)
    : UIEdgePopUpTransitionParams(inPosition, outPosition);

/// <summary>A view looks in from the side.</summary>
[UnusedInGame(Reason = "nothing looks in from the side")]
public sealed class UISidePopUpTransition : UIEdgePopUpTransition
{
    /// <summary>Seconds until it leaves; with 0 it stays until it is closed.</summary>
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

[UnusedInGame(Reason = "nothing looks in from above")]
public sealed class UITopPopUpTransitionParams(Element inPosition, Element outPosition)
    : UIEdgePopUpTransitionParams(inPosition, outPosition)
{
    /// <summary>Called when the movement is over.</summary>
    public Action? CallBack { get; init; }

    /// <summary>Seconds until it leaves; with 0 it stays until it is closed.</summary>
    public float ShowDuration { get; init; }
}

/// <summary>A view looks in from above.</summary>
[UnusedInGame(Reason = "nothing looks in from above")]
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
