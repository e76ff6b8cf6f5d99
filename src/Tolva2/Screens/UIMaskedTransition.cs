using System.Diagnostics.CodeAnalysis;
using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Transition that covers the screen with a wave and shows or hides the view behind it.</summary>
[UnusedInGame(Reason = "no view uses this transition")]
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
        ServiceController
            .Get<LoadingView>()
            .Show(
                LoadingView.LoadingViewType.MaskedTransition,
                onCovered: () => UpdateViewVisibility(view),
                isFinished: () => true
            );
        return Tweens.Sequence().AppendInterval(SecondsToCover);
    }

    /// <summary>Called when the wave covers the screen. By then, the view may have been reopened, closed or destroyed.</summary>
    static void UpdateViewVisibility(UIView view)
    {
        if (!view.IsAlive())
            return;
        view.Object.IsActive = true;
        view.Alpha = view.IsOpeningOrOpen ? 1 : 0;
    }
}
