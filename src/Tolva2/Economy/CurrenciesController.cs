using Tolva2.Chests;
using Tolva2.Sdk;

namespace Tolva2.Economy;

/// <summary>A change of a balance. The new balance is already saved.</summary>
/// <param name="Amount">How much the player has gained. Negative if they have paid, 0 if the balance was set directly.</param>
public readonly record struct CurrencyChange(
    Currency Currency,
    long Balance,
    long Amount,
    CurrencyHudOptions HudOptions
);

/// <summary>
/// The player's wallet. Balances are not cached, but read from the saved game each time. Chests are not in the wallet: they open
/// when the player receives them.
/// </summary>
public static class CurrenciesController
{
    static readonly Dictionary<Currency, string> Keys = Enum.GetValues<Currency>()
        .ToDictionary(type => type, type => $"Currency.{type}");

    public static event Action<CurrencyChange>? OnCurrencyChanged;

    public static long GetCurrency(Currency type) => TolvaStorage.GetLong(Keys[type]);

    /// <summary>Adds an amount to the wallet. If the currency is a chest, opens the chest instead.</summary>
    /// <param name="onChestClosed">
    /// Called when the chest is closed, or at once if it cannot open. Not called for other currencies.
    /// </param>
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
        SaveBalanceAndNotify(new(type, GetCurrency(type) + qty, qty, hudOptions));
        TrackingHelper.TrackTransaction(type, qty, GetCurrency(type), placement, placementId);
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

    /// <summary>Whether the player has at least this much. Always true for <see cref="Currency.FREE"/>.</summary>
    public static bool CanSpendCurrency(Currency type, long qty) =>
        type == Currency.FREE || GetCurrency(type) >= qty;

    public static bool CanSpendCurrency(CurrencyAmount amount) =>
        CanSpendCurrency(amount.Currency, amount.Quantity);

    /// <summary>Pays a price. Does nothing and returns false if the player has too little.</summary>
    public static bool SpendCurrency(
        Currency type,
        long qty,
        Placement placement,
        string placementId = "",
        CurrencyHudOptions hudOptions = default
    )
    {
        if (!CanSpendCurrency(type, qty))
            return false;
        var price = Math.Abs(qty);
        if (type != Currency.FREE)
            SaveBalanceAndNotify(new(type, GetCurrency(type) - price, -price, hudOptions));
        TrackingHelper.TrackTransaction(type, -qty, GetCurrency(type), placement, placementId);
        return true;
    }

    public static bool SpendCurrency(
        CurrencyAmount amount,
        Placement placement,
        string placementId = "",
        CurrencyHudOptions hudOptions = default
    ) => SpendCurrency(amount.Currency, amount.Quantity, placement, placementId, hudOptions);

    /// <summary>Replaces a balance, for debugging. Analytics do not count this as a gain or payment.</summary>
    public static void SetCurrency(Currency type, long value) =>
        SaveBalanceAndNotify(new(type, value, 0, default));

    static void SaveBalanceAndNotify(CurrencyChange change)
    {
        TolvaStorage.SetString(Keys[change.Currency], $"{change.Balance}");
        Safely.Raise(OnCurrencyChanged, change);
    }
}
