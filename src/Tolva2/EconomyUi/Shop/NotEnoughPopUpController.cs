using Tolva2.Audio;
using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.EconomyUi;

/// <summary>Content of the popup that appears if the player has too few coins or gems.</summary>
/// <param name="ProductIds">Packs that the popup offers, the smallest first.</param>
/// <param name="ReturnTo">Content to show afterwards, or null. Set if the player needs gems only to buy a pack of coins.</param>
/// <param name="OnComplete">
/// Called when the popup is closed and does not return to other content, even if the player took no pack.
/// </param>
public sealed record PopUpModel(
    Currency Currency,
    int RequiredQuantity,
    Placement Placement,
    IReadOnlyList<string> ProductIds,
    PopUpModel? ReturnTo,
    Action? OnComplete
);

/// <summary>Offers packs of coins or gems to a player who cannot pay a price.</summary>
public sealed class NotEnoughPopUpController : IService
{
    const int MaxPacks = 2;

    /// <summary>Whether the header had plus buttons before the popup opened. They are hidden meanwhile.</summary>
    bool _wasPlusVisible;

    public bool IsEnabled => FeatureManager.Configuration.NotEnoughPopUp.IsEnabled;

    static bool IsInGame => IGameModeController.Current is { IsInGame: true };

    /// <summary>Returns how much the player lacks to pay this quantity.</summary>
    public static int GetRequiredQuanlity(Currency currency, int quantity) =>
        (int)(quantity - CurrenciesController.GetCurrency(currency));

    /// <summary>Offers packs to a player who cannot pay a price. If the popup is disabled, only shows a message.</summary>
    /// <param name="onComplete">
    /// Called when the popup is closed, whether or not the player can pay now. Not called after a message.
    /// </param>
    public void Help(CurrencyAmount price, Placement placement, Action onComplete)
    {
        var (currency, quantity) = price;
        if (IsEnabled)
            Show(currency, GetRequiredQuanlity(currency, quantity), placement, onComplete);
        else
            ShowNotEnoughToast(currency);
    }

    /// <summary>Shows a message only, for example in the shop, where the player sees the packs anyway.</summary>
    public static void ShowNotEnoughToast(Currency currency)
    {
        var (term, fallback) =
            currency == Currency.CO
                ? ("NotEnoughCoinsToast", "Not enough coins")
                : ("NotEnoughGemsToast", "Not enough gems");
        ServiceController.Get<ToastController>().ShowLocalizedToast(term, fallback);
        Feedback.Play("Tap_Locked");
    }

    /// <summary>Opens the popup. If it cannot open, calls onComplete at once, because a paused match may wait for that.</summary>
    /// <param name="smallestProductId">The smallest pack that the popup may offer, or null for any pack.</param>
    public void Show(
        Currency currency,
        int requiredQuantity,
        Placement placement,
        Action? onComplete = null,
        string? smallestProductId = null
    ) => Show(currency, requiredQuantity, placement, returnTo: null, onComplete, smallestProductId);

    internal void Show(
        Currency currency,
        int requiredQuantity,
        Placement placement,
        PopUpModel? returnTo,
        Action? onComplete,
        string? smallestProductId = null
    )
    {
        if (currency is not (Currency.CO or Currency.GE))
            Log.Error($"Currency not supported : {currency}");
        else if (
            FindProductIdsToOffer(currency, requiredQuantity, smallestProductId)
            is not { Count: > 0 } packs
        )
            Log.Error(
                $"No product found for currency : {currency} Required Quantity : {requiredQuantity}"
            );
        else if (
            ServiceController.Get<UIController>().GetPopupSync<NotEnoughPopUpView>() is { } popup
        )
        {
            popup.Show(new(currency, requiredQuantity, placement, packs, returnTo, onComplete));
            ServiceController.Get<FlyingTextController>().ForceHideAll();
            return;
        }
        onComplete?.Invoke();
    }

    internal void OnShow(PopUpModel model)
    {
        if (!IsInGame)
        {
            var header = ServiceController.Get<HeaderView>();
            if (model.ReturnTo is null)
                _wasPlusVisible = header.VisiblePlus;
            header.Show(showPlus: false);
        }
        TrackingHelper.TrackShow("not_enough_popup", GetTrackingData(model));
    }

    /// <summary>Called when the popup closes. Shows the plus buttons in the header again and informs analytics.</summary>
    /// <param name="productId">The pack that the player took, or null if they took none.</param>
    internal void OnClose(PopUpModel model, string? productId)
    {
        if (!IsInGame)
            ServiceController.Get<HeaderView>().Show(_wasPlusVisible);
        var report = GetTrackingData(model);
        report.Add("bought", $"{productId is not null}");
        report.Add("currency", $"{model.Currency}");
        report.Add("product_id_used", productId ?? "none");
        TrackingHelper.TrackCustom("not_enough_popup_closed", report);
    }

    static List<string> FindProductIdsToOffer(
        Currency currency,
        int requiredQuantity,
        string? smallestProductId
    )
    {
        var shop = ServiceController.Get<ShopController>();
        if (smallestProductId is not null)
            requiredQuantity = Math.Max(
                requiredQuantity,
                shop.GetCurrencyQuantityFromProductId(currency, smallestProductId)
            );
        return shop.GetProductIdsByQuantity(currency, requiredQuantity, MaxPacks);
    }

    static Dictionary<string, object> GetTrackingData(PopUpModel model) =>
        new()
        {
            ["type"] = $"{model.Currency}",
            ["source"] = $"{model.Placement}",
            ["required_quantity"] = $"{model.RequiredQuantity}",
        };
}
