using Tolva2.Economy;
using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>The first tickets, and what they are good for.</summary>
public sealed class SkipitsIntroPopupViewV2 : UIPopupView
{
    const float GiftSize = 320;
    const float FarewellSeconds = 1.6f;

    static readonly Colour TileColour = "#D9C8FF";

    CurrencyAmount _gift;
    RewardView _tickets = null!;
    PressButton _claim = null!;

    protected override Element FirstChoice => _claim;

    protected internal override Element Build(Kit kit) =>
        kit.Popup(
            "TicketGift",
            close: null,
            _tickets = RewardView.Make(kit, GiftSize),
            kit.Paragraph("TicketGiftText"),
            _claim = kit.Button("Collect", Palette.Go, Claim, 460, 160)
        );

    public void Begin(CurrencyAmount gift)
    {
        _gift = gift;
        _tickets.SetReward(gift);
        _tickets.SetState(RewardState.Closed, closed: TileColour);
        ServiceController.TryGet<HeaderView>()?.Show(showPlus: false, instantly: true);
    }

    /// <summary>There is nothing to turn down.</summary>
    public override void GoBack() => Claim();

    public override void Close(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Close(useTransition, transitionParams);
        ServiceController.TryGet<HeaderView>()?.BringBack();
    }

    void Claim()
    {
        if (SkipitsIntroController.HasBeenRedeemed)
            return;
        _claim.IsInteractive = false;
        ServiceController.TryGet<HeaderView>()?.BringToTop();
        SkipitsIntroController.Claim(_gift, _tickets.Object);
        _tickets.EnableCheckMark(animate: true);
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
        Call.After(FarewellSeconds, Close, Pace.Unscaled, owner: this);
    }
}
