using Tolva2.Breaks;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.EconomyUi;

/// <summary>How a pack is taken.</summary>
/// <param name="Source">Where what it holds begins to fly to the header.</param>
/// <param name="OnPurchaseComplete">Called once, with whether the pack was given and its id.</param>
public sealed record TolvaPurchaseArgs(
    Placement Placement,
    Vector3 Source,
    Action<bool, string>? OnPurchaseComplete = null
);

/// <summary>
/// The packs of the shop. Coins are paid with gems. Gems and tickets cost a short break, and their packs rest after they were taken,
/// the larger the longer. What a pack holds stands in the configuration, in the order of the packs; a pack without an entry there is
/// not on sale.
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
    public IReadOnlyList<string> GetProductIdsOnSale(Currency currency) =>
        [.. GetAllProductIds(currency).Take(GetPackAmountIds(currency).Length)];

    public int GetCurrencyQuantityFromProductId(Currency currency, string productId) =>
        Array.IndexOf(GetAllProductIds(currency), productId) is >= 0 and var slot
            ? _economy.Get().GetTap(GetPackAmountIds(currency)[slot]).Quantity
            : 0;

    public int GetCoinsReward(string productId) =>
        GetCurrencyQuantityFromProductId(Currency.CO, productId);

    /// <summary>The price of a coin pack. Whatever multiplies the gains multiplies it too, so that packs keep their worth.</summary>
    public int GetGemsCost(string productId) =>
        _economy
            .Get()
            .GetTap(Config.ConvertSinks[Array.IndexOf(GetAllProductIds(Currency.CO), productId)])
            .Quantity;

    /// <summary>Gems for coins; a short break for all others.</summary>
    public CurrencyAmount GetPrice(string productId) =>
        IsCoinPack(productId) ? new(Currency.GE, GetGemsCost(productId)) : new(Currency.RV, 1);

    /// <summary>When a pack of gems or tickets is there again; coins never run out.</summary>
    public Cooldown GetCooldown(string productId) =>
        new(
            $"Shop.Taken.{productId}",
            Array.IndexOf(GemPacks, productId) is >= 0 and var gems ? Config.GemsRestInMinutes[gems]
                : Array.IndexOf(TicketPacks, productId) is >= 0 and var tickets
                    ? Config.SkipitsRestInMinutes[tickets]
                : 0
        );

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

    /// <summary>Gives a pack of gems or tickets after a short break, unless the player leaves that, or the pack still rests.</summary>
    public void Purchase(string productId, TolvaPurchaseArgs args)
    {
        var currency = GemPacks.Contains(productId) ? Currency.GE : Currency.SK;
        var quantity = GetCurrencyQuantityFromProductId(currency, productId);
        if (quantity == 0 || !GetCooldown(productId).IsOver)
        {
            args.OnPurchaseComplete?.Invoke(false, productId);
            return;
        }
        // Tickets for a ticket would have no end.
        if (currency == Currency.SK)
            ZandorHalvexWrapper.StartRewardedBreak(FinishPurchase, args.Placement);
        else
            ServiceController
                .Get<ZandorHalvexWrapper>()
                .ShowRVOrConsumeSkipIts(FinishPurchase, args.Placement);

        void FinishPurchase(bool isPaid)
        {
            if (isPaid)
            {
                GetCooldown(productId).Begin();
                CurrenciesController.AddCurrency(
                    currency,
                    quantity,
                    args.Placement,
                    productId,
                    CurrencyHudOptions.BurstParticles(args.Source)
                );
            }
            args.OnPurchaseComplete?.Invoke(isPaid, productId);
        }
    }

    /// <summary>
    /// The smallest packs that cover what is missing, or the largest one where none does. While all of them rest it is the one that is
    /// back first.
    /// </summary>
    public List<string> GetProductIdsByQuantity(Currency currency, int quantity, int productsCount)
    {
        var packs = GetProductIdsOnSale(currency)
            .OrderBy(id => GetCurrencyQuantityFromProductId(currency, id))
            .ToList();
        var there = packs.FindAll(id => GetCooldown(id).IsOver);
        if (there.Count == 0)
            return [.. packs.OrderBy(id => GetCooldown(id).LocalEndTime).Take(1)];
        var enough = there.FindAll(id =>
            GetCurrencyQuantityFromProductId(currency, id) >= quantity
        );
        return [.. enough.Count > 0 ? enough.Take(productsCount) : there.TakeLast(1)];
    }

    static bool IsCoinPack(string productId) => GetAllProductIds(Currency.CO).Contains(productId);

    static string[] GetAllProductIds(Currency currency) =>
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

    static string[] GetPackAmountIds(Currency currency) =>
        currency switch
        {
            Currency.CO => Config.ConvertTaps,
            Currency.GE => Config.GemsIAPTaps,
            _ => Config.SkipitsIAPTaps,
        };
}
