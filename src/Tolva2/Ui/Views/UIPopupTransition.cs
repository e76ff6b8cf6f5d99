namespace Tolva2.Ui;

/// <summary>Makes a popup grow and fade in when it opens, and shrink and fade out when it closes.</summary>
public class UIPopupTransition : UITransition
{
    /// <summary>How far a popup grows beyond its size before it settles: by 2 percent.</summary>
    protected const float Overshoot = 0.8f;

    /// <summary>
    /// When a popup is opaque, as a fraction of the time in which it opens. It is still small then, so that its texts never mix with
    /// those behind it.
    /// </summary>
    const float OpaqueAt = 0.22f;

    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (GetPanel(view) is not { } panel)
            return null;
        panel.Object.LocalScale = Vector3.Zero;
        return Tweens
            .Sequence()
            .Append(panel.GrowTo(1, Duration).Ease(Ease.OutBack, Overshoot))
            .Join(
                Tweens
                    .FromTo(0, 1, Duration, time => view.Alpha = Math.Min(1, time / OpaqueAt))
                    .Ease(Ease.Linear)
            );
    }

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        GetPanel(view) is { } panel
            ? Tweens
                .Sequence()
                .Append(panel.GrowTo(0, OutDuration, Ease.InSine))
                .Join(view.FadeTo(0, OutDuration))
            : null;

    protected static Element? GetPanel(UIView view)
    {
        if (view is UIPopupView popup)
            return popup.Popup;
        Log.Warning($"View {view.Name} is not a UIPopup");
        return null;
    }
}

/// <summary>Makes a popup grow out of its upper right corner and shrink back into it.</summary>
public sealed class UITransformTransition : UIPopupTransition
{
    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        var sequence = base.InTransitionSequence(view, transitionParams);
        if (sequence is null || GetPanel(view) is not { } panel)
            return null;
        UserInterface.UpdateLayout();
        panel.AnchoredPosition = panel.Size / 2;
        return sequence.Join(panel.GlideTo(Vector2.Zero, Duration).Ease(Ease.OutBack, Overshoot));
    }

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) =>
        GetPanel(view) is { } panel
            ? base.OutTransitionSequence(view, transitionParams)
                ?.Join(panel.GlideTo(panel.Size / 2, OutDuration).Ease(Ease.InSine))
            : null;
}

public sealed class UIEventScreenTransitionParams(Element panel) : UITransitionParams
{
    public Element AnimatedPanel => panel;
}

/// <summary>Fades a screen in and out while one panel of the screen grows or shrinks.</summary>
public sealed class UIEventScreenTransition : UITransition
{
    public override Sequence? InTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (!IsScreen(view))
            return null;
        var sequence = Tweens.Sequence();
        if (transitionParams is UIEventScreenTransitionParams { AnimatedPanel: var panel })
        {
            panel.Object.LocalScale = Vector3.Zero;
            sequence.Append(panel.GrowTo(1, Duration, Ease.OutBack));
        }
        return sequence.Join(view.FadeTo(1, Duration));
    }

    public override Sequence? OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    )
    {
        if (!IsScreen(view))
            return null;
        var sequence = Tweens.Sequence();
        if (transitionParams is UIEventScreenTransitionParams { AnimatedPanel: var panel })
            sequence.Append(panel.GrowTo(0, OutDuration, Ease.InSine));
        return sequence.Join(view.FadeTo(0, OutDuration));
    }

    static bool IsScreen(UIView view)
    {
        if (view is UIScreenView)
            return true;
        Log.Warning($"View {view.Name} is not a UIScreenView");
        return false;
    }
}
