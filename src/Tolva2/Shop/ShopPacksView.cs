using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Shop;

/// <summary>Section of the shop that sells packs of one currency.</summary>
public sealed class ShopPacksView : CalmShopSection
{
    const int SlotCount = 4;

    /// <summary>How long the player cannot buy coins again, so that a double click does not buy them twice.</summary>
    const float SecondsBetweenCoinPurchases = 0.5f;

    static readonly TextStyle CooldownStyle = TextStyles.Strong with { Size = 42 };

    /// <summary>Labels that show how long the player must wait before they can take the same pack again.</summary>
    readonly List<Label> _cooldownLabels = [];

    float _nextCoinPurchaseTime;

    public ShopPacksView(UiKit kit, Currency currency)
        : base(
            kit,
            GetTitle(currency),
            explanation: currency switch
            {
                Currency.GE => "Shop/GemsUse",
                Currency.SK => "TicketGiftText",
                _ => "Shop/CoinsUse",
            },
            help: currency == Currency.GE ? "Shop/WaitsHelp" : null,
            [.. Enumerable.Range(1, SlotCount).Select(place => $"{GetTitle(currency)}{place}")]
        )
    {
        Currency = currency;
        foreach (var slot in Slots)
        {
            var cooldownLabel = kit.PlainText("", CooldownStyle, slot.Width - 50);
            cooldownLabel.ParsesMarkup = true;
            slot.ContentPanel.Add(cooldownLabel.At(Top));
            _cooldownLabels.Add(cooldownLabel);
        }
    }

    public Currency Currency { get; }

    static ShopController Shop => ServiceController.Get<ShopController>();

    public override void Fill()
    {
        var packs = Shop.GetProductIdsOnSale(Currency);
        for (var i = 0; i < Slots.Count; i++)
        {
            Slots[i].Object.IsActive = i < packs.Count;
            if (i >= packs.Count)
                continue;
            ShowPack(Slots[i], packs[i]);
            _cooldownLabels[i].Text = FormatCooldown(Shop.GetCooldown(packs[i]).Minutes);
        }
    }

    void ShowPack(ShopSlotView slot, string pack)
    {
        slot.Show(
            new(Currency, Shop.GetCurrencyQuantityFromProductId(Currency, pack)),
            CalmSlotColour
        );
        slot.ShowPriceOrCooldown(
            Shop.GetPrice(pack),
            place => Purchase(pack, new(Placement.store_purchase, place)),
            Shop.GetCooldown(pack),
            onCooldownEnd: Fill
        );
    }

    static string GetTitle(Currency currency) =>
        currency switch
        {
            Currency.GE => "Gems",
            Currency.SK => "Skipits",
            _ => "Coins",
        };

    static string FormatCooldown(int minutes) =>
        minutes == 0
            ? ""
            : $"<sprite name=AGAIN> {TextFormatHelper.TimeSpanToString(TimeSpan.FromMinutes(minutes), digits: 1)}";

    void Purchase(string productId, TolvaPurchaseArgs args)
    {
        if (Currency != Currency.CO)
            Shop.Purchase(productId, args with { OnPurchaseComplete = OnPurchaseFinished });
        else if (Clock.UnscaledTime < _nextCoinPurchaseTime)
            return;
        else if (CurrenciesController.CanSpendCurrency(Shop.GetPrice(productId)))
        {
            Shop.Convert(productId, args.Source);
            _nextCoinPurchaseTime = Clock.UnscaledTime + SecondsBetweenCoinPurchases;
        }
        else
            NotEnoughPopUpController.ShowNotEnoughToast(Currency.GE);
    }

    void OnPurchaseFinished(bool isPackGranted, string productId)
    {
        Fill();
        if (isPackGranted)
            ServiceController.Get<PersistentConfettiView>().Play();
    }
}
