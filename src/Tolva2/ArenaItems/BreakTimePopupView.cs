using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Base class for popups that pause the match and offer a reward if the player agrees to wait a few seconds.</summary>
public abstract class BreakTimePopupView : UIPopupView
{
    readonly NoThanksView _noThanks;

    protected BreakTimePopupView()
    {
        var kit = new UiKit();
        AcceptButton = kit.MainButton("Free", UseIt).With(RvOrSkipitIconView.MakeIcon(kit, 80));
        _noThanks = kit.NoThanks(Close);
    }

    /// <summary>The button that accepts the reward offered by the popup.</summary>
    protected Element AcceptButton { get; }

    protected override Element DefaultFocus => _noThanks;

    protected override bool PausesGame => true;

    /// <summary>Whether the match stays paused when the popup closes, because other code resumes the match later.</summary>
    protected virtual bool LeavesMatchPaused => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        IGameModeController.Current?.PauseGame();
        EventBus.FireBreakTimePopUp(opened: true);
        base.Open(useTransition, transitionParams);
        // The popup may have been closing after an earlier offer, with its buttons disabled.
        Popup.IsInteractive = true;
        _noThanks.ShowWithDefaultDelay();
        Feedback.Play("IngamePopup");
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        EventBus.FireBreakTimePopUp(opened: false);
        if (!LeavesMatchPaused)
            IGameModeController.Current?.ResumeGame();
    }

    /// <summary>Declines the offer on Escape, but not before "No thanks" appears: the key may be meant for the match.</summary>
    public override void GoBack() => _noThanks.PerformClick();

    /// <summary>Builds the popup: a card with a picture, a button to accept the offer, and "No thanks".</summary>
    protected Element BuildOfferPopup(UiKit kit, Label title, Element picture) =>
        kit.Popup(title, close: null, picture, AcceptButton, _noThanks);

    /// <summary>Makes the player wait a few seconds. Then calls onAnswer with true if they have earned the reward.</summary>
    protected abstract void RequestReward(Action<bool> onAnswer);

    protected virtual void OnRewardEarned() => Close();

    void UseIt()
    {
        Popup.IsInteractive = false;
        RequestReward(OnRewardResult);
    }

    void OnRewardResult(bool isEarned)
    {
        if (isEarned)
            OnRewardEarned();
        else if (!FeatureManager.Configuration.RvUxImprovements.IsEnabled)
            Close();
        else
            Popup.IsInteractive = true;
    }
}
