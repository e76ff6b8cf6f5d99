using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Popup that offers a power-up if the player agrees to wait a few seconds.</summary>
public sealed class PowerupBreakTimePopupView : BreakTimePopupView
{
    const float IconDelay = 0.15f;

    BonusBase _bonus = null!;
    bool _isClaimed;
    readonly Label _title;
    readonly ProgressRing _ring;
    readonly Image _icon;

    public PowerupBreakTimePopupView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        SetContent(
            BuildOfferPopup(
                kit,
                _title = kit.PopupTitle("PowerUps"),
                kit.PopupPicture(
                    _ring = kit.ProgressRing(
                        360,
                        Palette.Amber,
                        kit.Icon(ControlPictures.Knob(290), 290),
                        _icon = kit.Icon(Icons.QuestionMark, 200)
                    )
                )
            )
        );
    }

    protected override bool LeavesMatchPaused => _isClaimed;

    public void Show(BonusBase bonus)
    {
        (_bonus, _isClaimed) = (bonus, false);
        _title.TranslationKey = bonus.TitleTranslationKey;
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
