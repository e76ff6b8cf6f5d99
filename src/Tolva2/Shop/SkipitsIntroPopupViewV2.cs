using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>Popup that gives the player their first tickets and explains what they are for.</summary>
public sealed class SkipitsIntroPopupViewV2 : UIPopupView
{
    const float GiftSize = 420;
    const float TicketScale = 1;

    /// <summary>Shows five tickets.</summary>
    const int TicketPileSize = 4;
    const float CloseDelay = 1.6f;

    /// <summary>How long the tickets spin and grow when the popup opens.</summary>
    const float ArrivalSeconds = 0.5f;
    const float MaxScale = 1.5f;
    const int TurnCount = 3;
    const float SettleSeconds = 0.25f;

    /// <summary>Half the time that the tickets need to float up, down and back to the middle.</summary>
    const float FloatSeconds = 2;
    const float FloatHeight = 14;
    const float FloatDegrees = 6;

    /// <summary>The purple tickets are easy to see on gold.</summary>
    static readonly Colour StageColour = "#FFB53A";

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
                kit.PopupPicture(_tickets = new RewardView(kit, GiftSize), StageColour),
                kit.Paragraph("TicketGiftText", fontSize: 48),
                _claimButton = kit.MainButton("Collect", Claim)
            )
        );
    }

    protected override Element DefaultFocus => _claimButton;

    public void ShowGift(CurrencyAmount gift)
    {
        _gift = gift;
        _tickets.Show(new(gift, PileSize: TicketPileSize));
        ServiceController.Get<HeaderView>().Show(showPlus: false, instantly: true);
        PlayTicketArrival();
    }

    /// <summary>Takes the tickets on Escape, because there is no reason to decline them.</summary>
    public override void GoBack() => Claim();

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        ServiceController.Get<HeaderView>().BringBack();
    }

    /// <summary>Makes the tickets grow while they spin like a coin, and then float up and down.</summary>
    void PlayTicketArrival()
    {
        StopTicketAnimations();
        Tweens
            .FromTo(0, 1, ArrivalSeconds, share =>
            {
                var scale = share * MaxScale;
                _tickets.Object.LocalScale = new(
                    scale * MathF.Cos(share * TurnCount * MathF.Tau),
                    scale,
                    1
                );
            })
            .On(TimeSource.Unscaled)
            .WithTarget(_tickets)
            .OnComplete(() =>
                _tickets
                    .GrowTo(TicketScale, SettleSeconds, Ease.OutBounce)
                    .OnComplete(StartFloatingTickets)
            );
    }

    void StartFloatingTickets() =>
        Tweens
            .FromTo(0, 1, 2 * FloatSeconds, share =>
            {
                var swing = MathF.Sin(share * MathF.Tau);
                _tickets.AnchoredPosition = new(0, swing * FloatHeight);
                _tickets.Object.LocalDegreesAboutZ = swing * FloatDegrees;
            })
            .Ease(Ease.Linear)
            .Loops(Tween.Endless)
            .On(TimeSource.Unscaled)
            .WithTarget(_tickets);

    void StopTicketAnimations()
    {
        Tweens.Kill(_tickets);
        (_tickets.AnchoredPosition, _tickets.Object.LocalDegreesAboutZ) = (Vector2.Zero, 0);
        _tickets.Object.LocalScale = new(TicketScale);
    }

    void Claim()
    {
        if (SkipitsIntroController.HasBeenRedeemed)
            return;
        _claimButton.IsInteractive = false;
        ServiceController.Get<HeaderView>().BringToTop();
        SkipitsIntroController.Claim(_gift, _tickets.Object);
        StopTicketAnimations();
        _tickets.EnableCheckMark(animate: true);
        ServiceController.Get<PersistentConfettiView>().Play();
        DelayedCall.After(CloseDelay, Close, TimeSource.Unscaled, owner: this);
    }
}
