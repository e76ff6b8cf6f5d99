namespace Tolva2.Ui;

/// <summary>
/// Opens and closes views that fill the window. They are always opaque, because two of them at half strength would look like one
/// drawing over another. A new view covers the old one at once and settles into place, and a closing view slides out of the window.
/// </summary>
public sealed class UICoverTransition : UITransition
{
    /// <summary>Scale at which a new view appears. It is above 1, so that the view also covers the edges of the window.</summary>
    const float StartScale = 1.07f;

    public override Sequence InTransitionSequence(UIView view, UITransitionParams? transitionParams)
    {
        (view.Alpha, view.AnchoredPosition) = (1, Vector2.Zero);
        view.Object.LocalScale = new(StartScale);
        return Tweens.Sequence().Append(view.GrowTo(1, Duration, Ease.OutCubic));
    }

    public override Sequence OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        (view.Alpha, view.Object.LocalScale) = (1, Vector3.One);
        return Tweens
            .Sequence()
            .Append(
                view.GlideTo(new(FullWidthElement.WindowWidth, 0), OutDuration).Ease(Ease.InQuad)
            );
    }
}
