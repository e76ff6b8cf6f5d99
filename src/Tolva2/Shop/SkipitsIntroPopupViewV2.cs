using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>Popup that gives the player their first tickets and explains what they are for.</summary>
public sealed class SkipitsIntroPopupViewV2 : UIPopupView
{
    const float CloseDelay = 1.6f;
    const float ArrivalSeconds = 0.5f;
    const float MaxTicketScale = 1.5f;
    const int TurnsOnArrival = 3;

    CurrencyAmount _gift;
    readonly RewardView _tickets;
    readonly RaisedButton _claimButton;

    public SkipitsIntroPopupViewV2()
    {
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        SetContent(
            kit.Popup(
                kit.PopupTitle("TicketGift"),
                close: null,
                kit.PopupPicture(_tickets = new RewardView(kit, 420)),
                kit.Paragraph("TicketGiftText", fontSize: 48),
                _claimButton = kit.MainButton("Collect", Claim)
            )
        );
        _tickets.Object.Add(new UIFloatingAnimation { Duration = 2 });
    }

    protected override Element DefaultFocus => _claimButton;

    public void ShowGift(CurrencyAmount gift)
    {
        _gift = gift;
        _tickets.SetReward(gift);
        ServiceController.Get<HeaderView>().Show(showPlus: false, instantly: true);
        AnimateTicketArrival();
    }

    /// <summary>Takes the tickets on Escape, because there is no reason to decline them.</summary>
    public override void GoBack() => Claim();

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().BringBack();
    }

    /// <summary>Makes the tickets grow while they spin like a coin, and then fall back to their normal size.</summary>
    void AnimateTicketArrival() =>
        Tweens
            .FromTo(0, 1, ArrivalSeconds, fraction =>
            {
                var scale = fraction * MaxTicketScale;
                var width = scale * MathF.Cos(fraction * TurnsOnArrival * MathF.Tau);
                _tickets.Object.LocalScale = new(width, scale, 1);
            })
            .WithTarget(_tickets)
            .On(TimeSource.Unscaled)
            .OnComplete(() => _tickets.GrowTo(1, ArrivalSeconds / 4, Ease.OutBounce));

    void Claim()
    {
        if (SkipitsIntroController.HasBeenRedeemed)
            return;
        _claimButton.IsInteractive = false;
        ServiceController.Get<HeaderView>().BringToTop();
        SkipitsIntroController.Claim(_gift, _tickets.Object);
        _tickets.EnableCheckMark(animate: true);
        ServiceController.Get<PersistentConfettiView>().Play();
        DelayedCall.After(CloseDelay, Close, TimeSource.Unscaled, owner: this);
    }
}
