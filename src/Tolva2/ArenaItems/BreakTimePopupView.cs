using Tolva2.Audio;
using Tolva2.Breaks;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Offers something for a short break in the middle of a match, which waits, and goes on whatever happens.</summary>
public abstract class BreakTimePopupView : UIPopupView
{
    NoThanksView _noThanks = null!;

    /// <summary>With it the player takes the offer.</summary>
    protected Element UseButton { get; private set; } = null!;

    protected override Element FirstChoice => _noThanks;

    protected override bool HoldsTime => true;

    /// <summary>Something else lets the match go on after this popup.</summary>
    protected virtual bool IsMatchResumedLater => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        IGameModeController.Current?.PauseGame();
        EventBus.FireBreakTimePopUp(opened: true);
        base.Open(useTransition, transitionParams);
        Feedback.Play("IngamePopup");
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        EventBus.FireBreakTimePopUp(opened: false);
        if (!IsMatchResumedLater)
            IGameModeController.Current?.ResumeGame();
    }

    /// <summary>An Escape that was still meant for the match does not turn the offer down.</summary>
    public override void GoBack() => _noThanks.Press();

    /// <summary>The offer, with the way to take it and the way to turn it down.</summary>
    protected Element Offer(Kit kit, Label title, params ReadOnlySpan<Element> parts)
    {
        UseButton = kit.Button("Free", Palette.Go, UseIt, 460)
            .With(RvOrSkipitIconView.Make(kit, 80));
        return kit.Column(
            kit.Popup(title, close: null, [.. parts, UseButton]),
            _noThanks = kit.NoThanks(Close)
        );
    }

    /// <summary>Takes the break, and answers once whether that has earned it.</summary>
    protected abstract void Take(Action<bool> onAnswer);

    protected virtual void OnEarned() => Close();

    void UseIt()
    {
        Popup.IsInteractive = false;
        Take(OnAnswer);
    }

    void OnAnswer(bool isEarned)
    {
        if (isEarned)
            OnEarned();
        else if (!FeatureManager.Configuration.RvUxImprovements.IsEnabled)
            Close();
        else
            Popup.IsInteractive = true;
    }
}
