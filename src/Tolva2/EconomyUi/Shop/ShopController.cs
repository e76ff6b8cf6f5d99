using Tolva2.Breaks;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.EconomyUi;

/// <summary>Details of a purchase in the shop.</summary>
/// <param name="Source">Position from which the coins, gems or tickets fly to the header.</param>
/// <param name="OnPurchaseComplete">
/// Called once, with true if the player has received the pack, and with the id of the pack.
/// </param>
public sealed record TolvaPurchaseArgs(
    Placement Placement,
    Vector3 Source,
    Action<bool, string>? OnPurchaseComplete = null
);

/// <summary>
/// Sells packs of coins, gems and tickets. Coins cost gems. Gems and tickets cost a wait of a few seconds, and each pack has a
/// cooldown. The configuration lists the amounts of the packs in order. Packs without an amount are not on sale.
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

    /// <summary>Returns the ids of the packs that the shop sells in a currency, in the order of the shop.</summary>
    public IReadOnlyList<string> GetProductIdsOnSale(Currency currency) =>
        [.. GetAllProductIds(currency).Take(GetPackAmountIds(currency).Length)];

    public int GetCurrencyQuantityFromProductId(Currency currency, string productId) =>
        Array.IndexOf(GetAllProductIds(currency), productId) is >= 0 and var slot
            ? _economy.Get().GetTap(GetPackAmountIds(currency)[slot]).Quantity
            : 0;

    public int GetCoinsReward(string productId) =>
        GetCurrencyQuantityFromProductId(Currency.CO, productId);

    /// <summary>Returns the price of a pack of coins. A multiplier that gives players more gems also raises the price.</summary>
    public int GetGemsCost(string productId) =>
        _economy
            .Get()
            .GetTap(Config.ConvertSinks[Array.IndexOf(GetAllProductIds(Currency.CO), productId)])
            .Quantity;

    /// <summary>Returns the price of a pack: gems for coins, or a wait of a few seconds for gems and tickets.</summary>
    public CurrencyAmount GetPrice(string productId) =>
        IsCoinPack(productId) ? new(Currency.GE, GetGemsCost(productId)) : new(Currency.RV, 1);

    /// <summary>Returns how long the player must wait to take this pack again. Packs of coins have no cooldown.</summary>
    public Cooldown GetCooldown(string productId) =>
        new(
            $"Shop.Taken.{productId}",
            Array.IndexOf(GemPacks, productId) is >= 0 and var gems ? Config.GemsRestInMinutes[gems]
                : Array.IndexOf(TicketPacks, productId) is >= 0 and var tickets
                    ? Config.SkipitsRestInMinutes[tickets]
                : 0
        );

    /// <summary>Buys a pack of coins for gems. Does nothing if the player has too few gems.</summary>
    public void Convert(string productId, Vector3 sourcePosition)
    {
        if (!IsCoinPack(productId))
            return;
        var (price, coins) = (GetGemsCost(productId), GetCoinsReward(productId));
        if (
            !CurrenciesController.SpendCurrency(
                Currency.GE,
                price,
                Placement.store_convert,
                productId
            )
        )
            return;
        CurrenciesController.AddCurrency(
            Currency.CO,
            coins,
            Placement.store_convert,
            productId,
            CurrencyHudOptions.BurstParticles(sourcePosition)
        );
    }

    /// <summary>
    /// Makes the player wait a few seconds for a pack of gems or tickets. They get nothing if they stop waiting, or if the pack
    /// still has a cooldown.
    /// </summary>
    public void Purchase(string productId, TolvaPurchaseArgs args)
    {
        var currency = GemPacks.Contains(productId) ? Currency.GE : Currency.SK;
        var quantity = GetCurrencyQuantityFromProductId(currency, productId);
        if (quantity == 0 || !GetCooldown(productId).IsOver)
        {
            args.OnPurchaseComplete?.Invoke(false, productId);
            return;
        }
        // Tickets cannot be bought with a ticket, because players would then never run out of tickets.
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
    /// Returns the smallest packs that contain at least this quantity, or the largest pack if none is large enough. If all packs
    /// have a cooldown, returns the one that is available first.
    /// </summary>
    public List<string> GetProductIdsByQuantity(Currency currency, int quantity, int productsCount)
    {
        var packs = GetProductIdsOnSale(currency)
            .OrderBy(id => GetCurrencyQuantityFromProductId(currency, id))
            .ToList();
        var available = packs.FindAll(id => GetCooldown(id).IsOver);
        if (available.Count == 0)
            return [.. packs.OrderBy(id => GetCooldown(id).LocalEndTime).Take(1)];
        var largeEnough = available.FindAll(id =>
            GetCurrencyQuantityFromProductId(currency, id) >= quantity
        );
        return [.. largeEnough.Count > 0 ? largeEnough.Take(productsCount) : available.TakeLast(1)];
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
