using Tolva2.Breaks;
using Tolva2.Sdk;

namespace Tolva2.Economy;

/// <summary>How a pack is taken.</summary>
/// <param name="Source">Where what it holds begins to fly to the header.</param>
/// <param name="OnPurchaseComplete">Called once, with whether the pack was given and its id.</param>
public sealed record TolvaPurchaseArgs(
    Placement Placement,
    Vector3 Source,
    Action<bool, string>? OnPurchaseComplete = null
);

/// <summary>
/// The packs of the shop. Coins are paid with gems; gems and tickets cost a short break. What a pack holds stands in the
/// configuration, in the order of the packs; a pack without an entry there is not on sale.
/// </summary>
public sealed class ShopController : IService
{
    static readonly string[] CoinPacks = ["coins_small", "coins_medium", "coins_big", "coins_xl"];

    static readonly string[] CoinPacksWithCharacters =
    [
        "coins_small",
        "coins_medium",
        "coins_big",
        "coins_l",
        "coins_xl",
        "coins_xxxl",
        "coins_xxxxl",
    ];

    static readonly string[] GemPacks =
    [
        "gems_small",
        "gems_medium",
        "gems_big",
        "gems_xl",
        "gems_xxl",
        "gems_xxxl",
    ];

    static readonly string[] TicketPacks =
    [
        "tickets_small",
        "tickets_medium",
        "tickets_big",
        "tickets_xl",
    ];

    readonly CachedService<EconomyController> _economy = new();

    static IAPStoreConfig Config => FeatureManager.Configuration.IAPStore.Config;

    /// <summary>The packs on sale for a currency, by their places in the shop.</summary>
    public IReadOnlyList<string> GetProductIds(Currency currency) =>
        [.. NamesOf(currency).Take(TapsOf(currency).Length)];

    public int GetCurrencyQuantityFromProductId(Currency currency, string productId) =>
        Array.IndexOf(NamesOf(currency), productId) is >= 0 and var slot
            ? _economy.Get().GetTap(TapsOf(currency)[slot]).Quantity
            : 0;

    public int GetCoinsReward(string productId) =>
        GetCurrencyQuantityFromProductId(Currency.CO, productId);

    /// <summary>The price of a coin pack. Whatever multiplies the gains multiplies it too, so that packs keep their worth.</summary>
    public int GetGemsCost(string productId) =>
        _economy
            .Get()
            .GetTap(Config.ConvertSinks[Array.IndexOf(NamesOf(Currency.CO), productId)])
            .Quantity;

    /// <summary>What stands on the button of a pack.</summary>
    public string GetLocalizedProductPrice(string productId) =>
        IsCoinPack(productId)
            ? CurrencySpriteHelper.FormatCurrency(Currency.GE, GetGemsCost(productId))
            : CurrencySpriteHelper.GetTranslation(Currency.FREE);

    /// <summary>Pays a coin pack with gems. Who has too few keeps them.</summary>
    public void Convert(string productId, Vector3 sourcePosition)
    {
        if (!IsCoinPack(productId))
            return;
        var (price, coins) = (GetGemsCost(productId), GetCoinsReward(productId));
        if (!CurrenciesController.CanSpendCurrency(Currency.GE, price))
            return;
        CurrenciesController.SpendCurrency(Currency.GE, price, Placement.store_convert, productId);
        CurrenciesController.AddCurrency(
            Currency.CO,
            coins,
            Placement.store_convert,
            productId,
            CurrencyHudOptions.BurstParticles(sourcePosition)
        );
    }

    /// <summary>Gives a pack of gems or tickets after a short break, unless the player leaves that.</summary>
    public void Purchase(string productId, TolvaPurchaseArgs args)
    {
        var currency = GemPacks.Contains(productId) ? Currency.GE : Currency.SK;
        var quantity = GetCurrencyQuantityFromProductId(currency, productId);
        if (quantity == 0)
        {
            args.OnPurchaseComplete?.Invoke(false, productId);
            return;
        }
        // Tickets for a ticket would have no end.
        if (currency == Currency.SK)
            ZandorHalvexWrapper.TakeBreak(Give, args.Placement);
        else
            ServiceController
                .Get<ZandorHalvexWrapper>()!
                .ShowRVOrConsumeSkipIts(Give, args.Placement);

        void Give(bool isEarned)
        {
            if (isEarned)
                CurrenciesController.AddCurrency(
                    currency,
                    quantity,
                    args.Placement,
                    productId,
                    CurrencyHudOptions.BurstParticles(args.Source)
                );
            args.OnPurchaseComplete?.Invoke(isEarned, productId);
        }
    }

    /// <summary>The smallest packs that cover what is missing, or the largest one where none does.</summary>
    public List<string> GetProductIdsByQuantity(Currency currency, int quantity, int productsCount)
    {
        var packs = GetProductIds(currency)
            .Select(id => (Id: id, Holds: GetCurrencyQuantityFromProductId(currency, id)))
            .OrderBy(pack => pack.Holds)
            .ToList();
        var enough = packs.Where(pack => pack.Holds >= quantity).Take(productsCount).ToList();
        return [.. (enough.Count > 0 ? enough : packs.TakeLast(1)).Select(pack => pack.Id)];
    }

    /// <summary>The first gem pack that is enough, but none before the minimum.</summary>
    public string GetGemProductIdByQuantity(int quantity, string minimumPackId = "")
    {
        var packs = GetProductIds(Currency.GE).ToList();
        var chosen = packs.FindIndex(id =>
            GetCurrencyQuantityFromProductId(Currency.GE, id) >= quantity
        );
        if (chosen < 0)
            chosen = packs.Count - 1;
        return packs[Math.Max(chosen, packs.IndexOf(minimumPackId))];
    }

    public void PurchaseRequiredGems(
        int gemCost,
        TolvaPurchaseArgs args,
        string minimumPackId = ""
    ) => Purchase(GetGemProductIdByQuantity(gemCost, minimumPackId), args);

    static bool IsCoinPack(string productId) => NamesOf(Currency.CO).Contains(productId);

    static string[] NamesOf(Currency currency) =>
        currency switch
        {
            Currency.CO when FeatureManager.Configuration.CharacterPowers.IsEnabled =>
                CoinPacksWithCharacters,
            Currency.CO => CoinPacks,
            Currency.GE => GemPacks,
            Currency.SK => TicketPacks,
            _ => throw new ArgumentOutOfRangeException(
                nameof(currency),
                currency,
                "The shop does not sell it"
            ),
        };

    static string[] TapsOf(Currency currency) =>
        currency switch
        {
            Currency.CO => Config.ConvertTaps,
            Currency.GE => Config.GemsIAPTaps,
            _ => Config.SkipitsIAPTaps,
        };
}
