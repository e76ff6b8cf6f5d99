namespace Tolva2.Ui;

/// <summary>
/// Opens and closes views that fill the window. They are usually opaque, because two of them at half strength would look like one
/// drawing over another. A new view covers the old one at once and settles into place, and a wave washes a closing view out of the
/// window.
/// </summary>
public sealed class UICoverTransition : UITransition
{
    /// <summary>Scale at which a new view appears. It is above 1, so that the view also covers the edges of the window.</summary>
    const float StartScale = 1.07f;

    public override Sequence InTransitionSequence(UIView view, UITransitionParams? transitionParams)
    {
        (view.Alpha, view.AnchoredPosition) = (1, Vector2.Zero);
        view.Object.LocalScale = new(StartScale);
        RemoveWave(view);
        return Tweens.Sequence().Append(view.GrowTo(1, Duration, Ease.OutCubic));
    }

    public override Sequence OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        (view.Alpha, view.Object.LocalScale) = (1, Vector3.One);
        RemoveWave(view);
        view.Add(new SweepingWave());
        var distance = FullWidthElement.WindowWidth + SweepingWave.WaveWidth / 2;
        return Tweens
            .Sequence()
            .Append(view.GlideTo(new(distance, 0), OutDuration).Ease(Ease.InQuad));
    }

    /// <summary>Removes the wave that has washed this view away when it was closed the last time.</summary>
    static void RemoveWave(UIView view) =>
        view.Object.GetInChildren<SweepingWave>(includeInactive: true)?.Object.Destroy();
}
