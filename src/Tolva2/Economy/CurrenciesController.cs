using Tolva2.Chests;
using Tolva2.Sdk;

namespace Tolva2.Economy;

/// <summary>A balance that is stored already.</summary>
/// <param name="Amount">What was gained, or less than 0 for what was paid; 0 where the balance was set.</param>
public readonly record struct CurrencyChange(
    Currency Currency,
    long Balance,
    long Amount,
    CurrencyHudOptions HudOptions
);

/// <summary>
/// The wallet. The stored texts are the balances; there is no copy of them that could differ. A chest is never in the
/// wallet: whoever is given one sees it opened.
/// </summary>
public static class CurrenciesController
{
    static readonly Dictionary<Currency, string> Keys = Enum.GetValues<Currency>()
        .ToDictionary(type => type, type => $"Currency.{type}");

    public static event Action<CurrencyChange>? OnCurrencyChanged;

    public static long GetCurrency(Currency type) => TolvaStorage.GetLong(Keys[type]);

    /// <summary>Gives this to the player.</summary>
    /// <param name="onChestClosed">Called when the chest is closed, or at once where none opens.</param>
    public static void AddCurrency(
        Currency type,
        long qty,
        Placement placement,
        string placementId = "",
        CurrencyHudOptions hudOptions = default,
        Action? onChestClosed = null
    )
    {
        if (type == Currency.CHEST)
        {
            ChestOpener.Open(
                new(type, (int)qty),
                placement,
                placementId,
                hudOptions,
                onChestClosed
            );
            return;
        }
        if (type == Currency.CO_Multiplier)
            type = Currency.CO;
        SaveBalance(new(type, GetCurrency(type) + qty, qty, hudOptions));
        TrackingHelper.TrackTransaction(type, qty, placement, placementId);
    }

    /// <inheritdoc cref="AddCurrency(Currency, long, Placement, string, CurrencyHudOptions, Action)"/>
    public static void AddCurrency(
        CurrencyAmount amount,
        Placement placement,
        string placementId = "",
        CurrencyHudOptions hudOptions = default,
        Action? onChestClosed = null
    ) =>
        AddCurrency(
            amount.Currency,
            amount.Quantity,
            placement,
            placementId,
            hudOptions,
            onChestClosed
        );

    /// <summary>Whether the player has so much. What is free always can be had.</summary>
    public static bool CanSpendCurrency(Currency type, long qty) =>
        type == Currency.FREE || GetCurrency(type) >= qty;

    public static bool CanSpendCurrency(CurrencyAmount amount) =>
        CanSpendCurrency(amount.Currency, amount.Quantity);

    /// <summary>Takes the price, or nothing where the player has less; ask <see cref="CanSpendCurrency(CurrencyAmount)"/> first.</summary>
    public static void SpendCurrency(
        Currency type,
        long qty,
        Placement placement,
        string placementId = "",
        CurrencyHudOptions hudOptions = default
    )
    {
        if (!CanSpendCurrency(type, qty))
            return;
        var price = Math.Abs(qty);
        if (type != Currency.FREE)
            SaveBalance(new(type, GetCurrency(type) - price, -price, hudOptions));
        TrackingHelper.TrackTransaction(type, -qty, placement, placementId);
    }

    public static void SpendCurrency(
        CurrencyAmount amount,
        Placement placement,
        string placementId = "",
        CurrencyHudOptions hudOptions = default
    ) => SpendCurrency(amount.Currency, amount.Quantity, placement, placementId, hudOptions);

    /// <summary>Puts a balance in the place of the old one, neither gained nor paid.</summary>
    public static void SetCurrency(Currency type, long value) =>
        SaveBalance(new(type, value, 0, default));

    static void SaveBalance(CurrencyChange change)
    {
        TolvaStorage.SetString(Keys[change.Currency], $"{change.Balance}");
        Safely.Raise(OnCurrencyChanged, change);
    }
}
