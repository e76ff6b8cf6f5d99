using System.Diagnostics.CodeAnalysis;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>A wave covers the screen, and the view comes or goes behind it.</summary>
[UnusedInGame(Reason = "clouds cover what is slow")]
public sealed class UIMaskedTransition : UITransition
{
    const float SecondsToCover = 0.6f;

    [SetsRequiredMembers]
    public UIMaskedTransition() => Duration = SecondsToCover;

    public override Sequence InTransitionSequence(UIView view, UITransitionParams? transitionParams)
    {
        view.Object.IsActive = false;
        return ShowOrHideBehindWave(view);
    }

    public override Sequence OutTransitionSequence(
        UIView view,
        UITransitionParams? transitionParams
    ) => ShowOrHideBehindWave(view);

    static Sequence ShowOrHideBehindWave(UIView view)
    {
        if (ServiceController.TryGet<LoadingView>() is { } wave)
            wave.Show(
                LoadingView.LoadingViewType.MaskedTransition,
                onCovered: () => UpdateViewVisibility(view),
                isFinished: () => true
            );
        else
            UpdateViewVisibility(view);
        return Tweens.Sequence().AppendInterval(SecondsToCover);
    }

    /// <summary>By now it may have been called back, or have been closed and destroyed.</summary>
    static void UpdateViewVisibility(UIView view)
    {
        if (!view.IsAlive())
            return;
        view.Object.IsActive = true;
        view.Alpha = view.IsOpeningOrOpen ? 1 : 0;
    }
}
