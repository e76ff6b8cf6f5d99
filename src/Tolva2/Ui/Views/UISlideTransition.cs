namespace Tolva2.Ui;

/// <summary>The tabs between which the player moves, by their places in the nav bar; -1 for none.</summary>
public sealed class UISlideTransitionParams(int prevIndex, int nextIndex) : UITransitionParams
{
    public int PrevIndex => prevIndex;

    public int NextIndex => nextIndex;
}

/// <summary>Screens move aside like the tabs that stand for them.</summary>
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

    /// <summary>Where the next screen waits.</summary>
    static Vector2 GetNextScreenOffset(UISlideTransitionParams move) =>
        new(Math.Sign(move.NextIndex - move.PrevIndex) * FullWidthElement.WindowWidth, 0);

    Sequence Slide(UIView view, Vector2 to) =>
        Tweens.Sequence().Append(view.GlideTo(to, Duration).Ease(EaseType));
}
