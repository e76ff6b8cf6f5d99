using Tolva2.Breaks;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Offers a power-up that the player ran over, for a short break. The match waits, and goes on whatever happens.</summary>
public sealed class PowerupBreakTimePopupView : UIPopupView
{
    const float IconDelay = 0.15f;

    BonusBase _bonus = null!;
    bool _isClaimed;
    Label _title = null!;
    Label _description = null!;
    Ring _ring = null!;
    Image _icon = null!;
    NoThanksView _noThanks = null!;

    protected override bool HoldsTime => true;

    static GameplayController? Match => ServiceController.TryGet<GameplayController>();

    protected internal override Element Build(Kit kit)
    {
        var popup = kit.Popup(
            _title = kit.PopupTitle("PowerUps"),
            close: null,
            _ring = kit.Ring(
                360,
                Palette.Go,
                kit.Icon(Surface.Knob(290), 290),
                _icon = kit.Icon(Icons.Riddle, 200)
            ),
            _description = kit.Paragraph(""),
            kit.Button("Free", Palette.Go, UseIt, 460).With(RvOrSkipitIconView.Make(kit, 80))
        );
        return kit.Column(popup, _noThanks = kit.NoThanks(Close));
    }

    public void Show(BonusBase bonus)
    {
        _bonus = bonus;
        _title.Term = bonus.TitleTerm;
        _description.Term = bonus.Tip.Term;
        _icon.Picture = bonus.Icon;
        _icon.PopIn().Delay(IconDelay);
        _ring.Colour = bonus.Color;
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        Match?.PauseGame();
        EventBus.FireBreakTimePopUp(opened: true);
        base.Open(useTransition, transitionParams);
        Feedback.Play("IngamePopup");
    }

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        EventBus.FireBreakTimePopUp(opened: false);
        if (!_isClaimed)
            Match?.ResumeGame();
    }

    /// <summary>An Escape that was still meant for the match does not turn the offer down.</summary>
    public override void GoBack() => _noThanks.Press();

    void UseIt()
    {
        Popup.IsInteractive = false;
        PowerupController.UseBonus(_bonus, Claimed);
    }

    void Claimed(bool isEarned)
    {
        _isClaimed = isEarned;
        if (isEarned || !FeatureManager.Configuration.RvUxImprovements.IsEnabled)
            Close();
        else
            Popup.IsInteractive = true;
    }
}
