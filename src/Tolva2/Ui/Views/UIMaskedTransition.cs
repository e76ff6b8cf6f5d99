using System.Diagnostics.CodeAnalysis;
using Tolva2.Screens;

namespace Tolva2.Ui;

/// <summary>A wave covers the screen, and the view comes or goes behind it.</summary>
public sealed class UIMaskedTransition : UITransition
{
    const float SecondsToCover = 0.6f;

    [SetsRequiredMembers]
    public UIMaskedTransition() => Duration = SecondsToCover;

    public override Sequence InTransitionSequence(UIView view, UITransitionParams? transitionParams)
    {
        view.Object.IsActive = false;
        return Cover(view, isSeen: true);
    }

    public override Sequence OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) => Cover(view, isSeen: false);

    static Sequence Cover(UIView view, bool isSeen)
    {
        if (ServiceController.Get<LoadingView>() is { } wave)
            wave.Show(
                LoadingView.LoadingViewType.MaskedTransition,
                covered: () => Switch(view, isSeen),
                isFinished: () => true
            );
        else
            Switch(view, isSeen);
        return Tweens.Sequence().AppendInterval(SecondsToCover);
    }

    static void Switch(UIView view, bool isSeen)
    {
        // It may have been closed and destroyed before the wave was up.
        if (!view.IsAlive())
            return;
        view.Object.IsActive = true;
        view.Alpha = isSeen ? 1 : 0;
        view.IsInteractive = isSeen;
    }
}
