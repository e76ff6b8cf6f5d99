using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.EconomyUi;

/// <summary>
/// Popup that says how many coins or gems are missing, and offers packs with enough of them. If the player lacks the gems for a
/// pack of coins, the popup first offers gems and then the coins again.
/// </summary>
public sealed class NotEnoughPopUpView : UIPopupView
{
    /// <summary>How long the popup stays open after a purchase, while the coins or gems fly to the header.</summary>
    const float CloseDelay = 1.5f;

    static readonly Vector2 SlotSize = new(370, 500);

    PopUpModel _model = null!;
    string? _purchasedProductId;
    DelayedCall? _delayedClose;
    bool _isPurchasing;

    public NotEnoughPopUpView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Purchase };
        PackSlots =
        [
            new ShopSlotView(kit, "FirstPack", SlotSize),
            new ShopSlotView(kit, "SecondPack", SlotSize),
        ];
        SetContent(
            kit.Popup(
                kit.PopupTitle("NotEnough"),
                close: null,
                kit.PopupPicture(kit.Row([.. PackSlots])),
                Subtitle = kit.Text("", TextStyles.Strong with { Size = 52 }, 760, 130),
                NoThanks = kit.NoThanks(GoBack)
            )
        );
    }

    internal Label Subtitle { get; }

    internal ShopSlotView[] PackSlots { get; }

    internal NoThanksView NoThanks { get; }

    protected override Element DefaultFocus => NoThanks;

    static NotEnoughPopUpController Controller => ServiceController.Get<NotEnoughPopUpController>();

    static HeaderView Header => ServiceController.Get<HeaderView>();

    static ShopController Shop => ServiceController.Get<ShopController>();

    public void Show(PopUpModel model)
    {
        _model = model;
        _purchasedProductId = null;
        LocalizationParametersController.SetParameter(
            "REQUIRED_QUANTITY_PARAMETER",
            $"{model.RequiredQuantity}"
        );
        for (var i = 0; i < PackSlots.Length; i++)
            Fill(PackSlots[i], model.ProductIds.ElementAtOrDefault(i));
        Subtitle.Text = LocalizationManager.GetTranslation(
            model.Currency == Currency.CO ? "NotEnoughPopUpCoinsSubtitle"
            : PackSlots[0].IsForSale ? "NotEnoughPopUpGemsSubtitle"
            : "NotEnoughPopUpGemsRest"
        );
        Open(useTransition: true);
        Controller.OnShow(model);
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        _isPurchasing = false;
        Popup.IsInteractive = true;
        NoThanks.ShowWithDefaultDelay();
    }

    /// <summary>Closes the popup. Then shows the content to return to, or tells the caller that the popup is closed.</summary>
    public override void GoBack()
    {
        if (_isPurchasing)
            return;
        _delayedClose?.Cancel();
        Header.BringBack();
        Close(useTransition: true);
        Controller.OnClose(_model, _purchasedProductId);
        if (_model.ReturnTo is { } previousContent)
            Show(previousContent);
        else
            _model.OnComplete?.Invoke();
    }

    void Fill(ShopSlotView slot, string? productId)
    {
        slot.Object.IsActive = productId is not null;
        if (productId is null)
            return;
        Action<string, Vector3> purchase =
            _model.Currency == Currency.CO ? PurchaseCoins : PurchaseGems;
        slot.ShowPack(
            _model.Currency,
            productId,
            place => purchase(productId, place),
            onCooldownEnd: () => Fill(slot, productId)
        );
        slot.SetBadge(
            slot.IsForSale && productId == _model.ProductIds[^1]
                ? ShopBadgeType.BestValue
                : ShopBadgeType.None
        );
    }

    void PurchaseCoins(string productId, Vector3 source)
    {
        var price = Shop.GetGemsCost(productId);
        if (CurrenciesController.CanSpendCurrency(Currency.GE, price))
        {
            Shop.Convert(productId, source);
            CloseAfterPurchase(productId);
            return;
        }
        Controller.Show(
            Currency.GE,
            NotEnoughPopUpController.GetRequiredQuanlity(Currency.GE, price),
            Placement.not_enough_popup_coins,
            returnTo: _model,
            onComplete: null
        );
    }

    void PurchaseGems(string productId, Vector3 source)
    {
        _isPurchasing = true;
        Popup.IsInteractive = false;
        Shop.Purchase(productId, new(Placement.not_enough_popup_gems, source, (isPackGranted, id) =>
            {
                _isPurchasing = false;
                Popup.IsInteractive = true;
                if (!isPackGranted)
                    return;
                ServiceController.Get<PersistentConfettiView>().Play();
                CloseAfterPurchase(id);
            }));
    }

    void CloseAfterPurchase(string purchasedProductId)
    {
        _purchasedProductId = purchasedProductId;
        Popup.IsInteractive = false;
        NoThanks.DisableButtons();
        Header.BringToTop();
        _delayedClose = DelayedCall.After(CloseDelay, GoBack, TimeSource.Unscaled, owner: this);
    }
}
