using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Popup that offers a power-up if the player agrees to wait a few seconds.</summary>
public sealed class PowerupBreakTimePopupView : BreakTimePopupView
{
    const float IconDelay = 0.15f;

    BonusBase _bonus = null!;
    bool _isClaimed;
    Label _title = null!;
    Label _description = null!;
    ProgressRing _ring = null!;
    Image _icon = null!;

    protected override bool LeavesMatchPaused => _isClaimed;

    protected internal override Element Build(UiKit kit) =>
        BuildOfferPopup(
            kit.WithReskinnedPopups,
            _title = kit.WithReskinnedPopups.PopupTitle("PowerUps"),
            _ring = kit.ProgressRing(
                360,
                Palette.Amber,
                kit.Icon(ControlPictures.Knob(290), 290),
                _icon = kit.Icon(Icons.QuestionMark, 200)
            ),
            _description = kit.Paragraph("")
        );

    public void Show(BonusBase bonus)
    {
        _bonus = bonus;
        _title.TranslationKey = bonus.TitleTranslationKey;
        _description.TranslationKey = bonus.Tip.TranslationKey;
        _icon.Picture = bonus.Icon;
        _icon.PopIn().Delay(IconDelay);
        _ring.Colour = bonus.Color;
    }

    protected override void RequestReward(Action<bool> onAnswer) =>
        PowerupController.UseBonus(_bonus, onAnswer, AcceptButton);

    protected override void OnRewardEarned()
    {
        _isClaimed = true;
        base.OnRewardEarned();
    }
}
