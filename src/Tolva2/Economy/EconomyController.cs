using Tolva2.Characters;
using Tolva2.Sdk;

namespace Tolva2.Economy;

/// <summary>
/// Knows all rewards and prices of the game. Other code refers to them by ids such as "co_35". Their amounts are in
/// data/economy.json, and the configuration can change them.
/// </summary>
public sealed class EconomyController : IService
{
    const string InitialCurrenciesKey = "UserEconomyInitialized";

    readonly Dictionary<string, CurrencyAmountConfig> _currencies;
    EconomyMultiplier[] _multipliers;

    public EconomyController()
    {
        var table = DataFiles.Load<EconomyData>("economy.json");
        (_currencies, _multipliers) = (table.Amounts, table.Multipliers);
    }

    public IReadOnlyDictionary<string, CurrencyAmountConfig> AmountsById => _currencies;

    /// <summary>Ids that the game uses although no amount is defined for them.</summary>
    public IEnumerable<string> UndefinedAmountIds =>
        GetAllEconomyTapsIds().Select(users => users.Key).Except(_currencies.Keys);

    public void OnServiceInitialize()
    {
        ApplyConfiguredOverrides();
        TryGiveInitialCurrencies(FeatureManager.Configuration.StartingCurrencies);
    }

    /// <summary>Replaces amounts and multipliers by those in the configuration, if it has any.</summary>
    public void ApplyConfiguredOverrides()
    {
        OverrideAmounts(FeatureManager.Configuration.EconomyBase.Config.CurrencyAmountJson);
        OverrideMultipliers(FeatureManager.Configuration.EconomyMultipliers.Config.MultiplierJson);
    }

    /// <summary>Returns an amount that the player gains. If it is random, each call can return another quantity.</summary>
    public CurrencyAmount GetTap(string currencyAmountId) =>
        GetCurrencyAmount(currencyAmountId, EconomyTransactionType.Tap);

    /// <summary>Returns an amount that the player pays.</summary>
    public CurrencyAmount GetSink(string currencyAmountId) =>
        GetCurrencyAmount(currencyAmountId, EconomyTransactionType.Sink);

    public List<CurrencyAmount> GetTaps(IReadOnlyList<string>? currencyAmountIds)
    {
        if (currencyAmountIds is { Count: > 0 })
            return [.. currencyAmountIds.Select(GetTap)];
        Log.Warning("[EconomyController] currencyAmountIds is null or empty");
        return [];
    }

    public CurrencyAmount GetCurrencyAmount(string id, EconomyTransactionType transactionType)
    {
        if (_currencies.TryGetValue(id, out var config))
            return Generate(config, GetAmountMultiplier(config.Currency, transactionType));
        Log.Error($"[EconomyController] No currency amount found for id {id}");
        return default;
    }

    /// <summary>Returns the ids of all amounts that the game uses, each with the names of the features that use it.</summary>
    public static ILookup<string, string> GetAllEconomyTapsIds()
    {
        var features =
            from feature in FeatureManager.Configuration.All
            let config = feature.Settings as IEconomyFeature
            where config is not null
            from id in config.DebugTapIds.Concat(config.DebugSinkIds)
            select (Id: id, User: config.GetType().Name);
        var levels =
            from rarity in CharactersConfiguration.Load().RarityConfigs
            from id in rarity.GetCurrencySinkIds()
            select (Id: id, User: $"{rarity.Rarity} characters");
        return features.Concat(levels).Distinct().ToLookup(use => use.Id, use => use.User);
    }

    /// <summary>Rounds to the nearest multiple of <paramref name="rounding"/>. A half is rounded to an even multiple.</summary>
    public static int Round(float value, int rounding) =>
        (int)(Math.Round((double)(value / rounding)) * rounding);

    static CurrencyAmount Generate(CurrencyAmountConfig config, float multiplier)
    {
        if (config.Type == CurrencyType.Static)
            return new(config.Currency, Round(multiplier * config.Quantity, config.Rounding));
        var value =
            config.Type == CurrencyType.Range
                ? Dice.Game.Next(config.MinValue, config.MaxValue)
                : EconomyFormulaHelper.EvaluateFormula(config.Formula);
        return new(
            config.Currency,
            Math.Clamp(
                Round(multiplier * value, config.Rounding),
                (int)(multiplier * config.MinValue),
                (int)(multiplier * config.MaxValue)
            )
        );
    }

    /// <summary>
    /// Returns the factor for what the player gains or pays in this currency, or 1 if none is configured. Avoids a lambda,
    /// because scrolling lists call this often and each lambda would allocate memory.
    /// </summary>
    float GetAmountMultiplier(Currency currency, EconomyTransactionType transactionType)
    {
        foreach (var entry in _multipliers)
            if (entry.Currency == currency && entry.TransactionType == transactionType)
                return entry.Multiplier;
        return 1;
    }

    /// <summary>
    /// Replaces prices and rewards from data/economy.json by those in the JSON text. If one of them is invalid, replaces none.
    /// </summary>
    void OverrideAmounts(string json)
    {
        if (json == "")
            return;
        if (!Json.TryParse<Dictionary<string, CurrencyAmountConfig>>(json, out var amounts))
        {
            Log.Error(
                "[EconomyController] The configured amounts cannot be read, so those in economy.json are used"
            );
            return;
        }
        var faults =
            from entry in amounts
            let fault = entry.Key == ""
                ? "Id is null or empty"
                : entry.Value?.GetValidationError() ?? "Definition is null"
            where fault != ""
            select $"{fault} for id {entry.Key}";
        if (faults.FirstOrDefault() is { } first)
        {
            Log.Error(
                $"[EconomyController] Error in currency amount configs, could not apply economy Base: {first}"
            );
            return;
        }
        foreach (var (id, amount) in amounts)
            _currencies[id] = amount;
    }

    void OverrideMultipliers(string json)
    {
        if (json == "")
            return;
        if (!Json.TryParse<EconomyMultiplier[]>(json, out var multipliers))
            Log.Error(
                "[EconomyController] The configured multipliers cannot be read, so those in economy.json are used"
            );
        else if (
            multipliers
                .Select(entry => entry?.GetValidationError() ?? "Definition is null")
                .FirstOrDefault(fault => fault != "") is
            { } first
        )
            Log.Error($"[EconomyController] Error in multipliers: {first}");
        else
            _multipliers = multipliers;
    }

    void TryGiveInitialCurrencies(Feature<StartingCurrenciesConfig> feature)
    {
        if (
            !feature.IsEnabled
            || TolvaStorage.GetInt(InitialCurrenciesKey) == 1
            || AnalyticsHelper.GetGameCount() > 0
            || CurrenciesController.GetCurrency(Currency.CO) != 0
            || CurrenciesController.GetCurrency(Currency.GE) != 0
        )
            return;
        foreach (var id in feature.Config.TapIds)
            CurrenciesController.AddCurrency(GetTap(id), Placement.starting_currencies);
        TolvaStorage.SetInt(InitialCurrenciesKey, 1);
    }
}
