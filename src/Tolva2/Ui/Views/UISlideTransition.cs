namespace Tolva2.Ui;

/// <summary>Positions of the old and the new tab in the nav bar, from 0 on. The old one is -1 if there is none.</summary>
public sealed class UISlideTransitionParams(int prevIndex, int nextIndex) : UITransitionParams
{
    public int PrevIndex => prevIndex;

    public int NextIndex => nextIndex;
}

/// <summary>Slides the old screen out and the new one in, in the direction in which their tabs lie in the nav bar.</summary>
public sealed class UISlideTransition : UITransition
{
    public Ease EaseType { get; init; } = Ease.OutCubic;

    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        view.Alpha = 1;
        view.AnchoredPosition = Vector2.Zero;
        if (CastParams<UISlideTransitionParams>(transitionParams) is not { } move)
            return null;
        if (move.PrevIndex == -1)
            return Tweens.Sequence().AppendInterval(Duration);
        view.AnchoredPosition = GetNextScreenOffset(move);
        return Slide(view, Vector2.Zero);
    }

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (CastParams<UISlideTransitionParams>(transitionParams) is not { } move)
            return null;
        view.Alpha = 1;
        if (move.PrevIndex != -1)
            return Slide(view, -GetNextScreenOffset(move));
        view.AnchoredPosition = -GetNextScreenOffset(move);
        return Tweens.Sequence().AppendInterval(Duration);
    }

    /// <summary>Returns the position from which the next screen slides in: just to the left or right of the window.</summary>
    static Vector2 GetNextScreenOffset(UISlideTransitionParams move) =>
        new(Math.Sign(move.NextIndex - move.PrevIndex) * FullWidthElement.WindowWidth, 0);

    Sequence Slide(UIView view, Vector2 to) =>
        Tweens.Sequence().Append(view.GlideTo(to, Duration).Ease(EaseType));
}
