using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.CharacterUi.CharacterHeaderBackground;

namespace Tolva2.Shop;

/// <summary>Section of the shop that sells packs of one currency.</summary>
public sealed class ShopPacksView : ShopSection
{
    const int SlotCount = 4;

    /// <summary>How long the player cannot buy coins again, so that a double click does not buy them twice.</summary>
    const float SecondsBetweenCoinPurchases = 0.5f;

    float _nextCoinPurchaseTime;

    public ShopPacksView(UiKit kit, Currency currency)
        : base(
            kit,
            GetTitle(currency),
            UiKit.GetCurrencyIcon(currency),
            AnimationType.Waves,
            [.. Enumerable.Range(1, SlotCount).Select(place => $"{GetTitle(currency)}{place}")]
        )
    {
        Currency = currency;
    }

    public Currency Currency { get; }

    public override bool IsEmpty => Shop.GetProductIdsOnSale(Currency).Count == 0;

    static ShopController Shop => ServiceController.Get<ShopController>();

    protected override void Fill()
    {
        var packs = Shop.GetProductIdsOnSale(Currency);
        for (var i = 0; i < Slots.Count; i++)
        {
            Slots[i].Object.IsActive = i < packs.Count;
            if (i < packs.Count)
            {
                var pack = packs[i];
                Slots[i].ShowPack(Currency, pack, place => Purchase(pack, place), Fill);
            }
        }
    }

    static string GetTitle(Currency currency) =>
        currency switch
        {
            Currency.GE => "Gems",
            Currency.SK => "Skipits",
            _ => "Coins",
        };

    void Purchase(string productId, Vector3 source)
    {
        if (Currency != Currency.CO)
            Shop.Purchase(productId, new(Placement.store_purchase, source, OnPurchaseFinished));
        else if (Clock.UnscaledTime < _nextCoinPurchaseTime)
            return;
        else if (CurrenciesController.CanSpendCurrency(Shop.GetPrice(productId)))
        {
            Shop.Convert(productId, source);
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
