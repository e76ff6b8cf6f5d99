using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Economy;

/// <summary>The coins that the player's countries earn per hour, and what the player can collect now.</summary>
/// <param name="ClaimableAmount">The earnings of one hour, or 0 until that hour is over. Longer waiting brings no more.</param>
public readonly record struct WorldClaimStateModel(
    CurrencyAmount YieldPerHour,
    CurrencyAmount ClaimableAmount,
    TimeSpan TimeLeft
)
{
    /// <summary>Fraction of the hour that is over. At 1, the player can collect the earnings.</summary>
    public float ElapsedFraction => 1 - (float)(TimeLeft / WorldEconomyController.Interval);

    public bool IsClaimable => ClaimableAmount.Quantity > 0;
}

/// <summary>Pays the hourly earnings of the player's countries, and sells upgrades that increase them.</summary>
public sealed class WorldEconomyController : IService
{
    internal static readonly TimeSpan Interval = TimeSpan.FromHours(1);

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<EconomyController> _economy = new();

    /// <summary>Whether the player can collect earnings. If not, the earnings only help to calculate other amounts.</summary>
    public static bool AreOfflineEarningsEnabled => Config.OfflineEarnings;

    public static bool AreCountryUpgradesEnabled =>
        AreOfflineEarningsEnabled && !FeatureManager.Configuration.RemoveCountryUpgrades.IsEnabled;

    public WorldClaimStateModel ClaimState
    {
        get
        {
            var (yield, left) = (GetTotalYieldPerHour(), LastClaim + Interval - WorldClock.UtcNow);
            return left > TimeSpan.Zero
                ? new(yield, yield with { Quantity = 0 }, left)
                : new(yield, yield, TimeSpan.Zero);
        }
    }

    /// <summary>Sum of the upgrade levels of all the player's countries.</summary>
    public int TotalUpgradesDone =>
        _simulation
            .Get()
            .LocalPlayer.Countries.Sum(country =>
                _simulation.Get().GetCountryUpgradeState(country).UpgradeLevel
            );

    static DateTime LastClaim
    {
        get
        {
            if (WorldClock.IsInFuture(WorldDataModel.Instance.LastClaimDate.UtcDateTime))
                LastClaim = WorldClock.UtcNow;
            return WorldDataModel.Instance.LastClaimDate.UtcDateTime;
        }
        set
        {
            WorldDataModel.Instance.LastClaimDate = new(value);
            WorldDataModel.Instance.Save();
        }
    }

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    static RemoveCountryUpgradesConfig EarningsOverrideConfig =>
        FeatureManager.Configuration.RemoveCountryUpgrades.Config;

    /// <summary>Stores the current time if the player has never collected earnings, so that the first hour starts now.</summary>
    public void OnServiceInitialize() => LastClaim = LastClaim;

    public CurrencyAmount GetTotalYieldPerHour() =>
        EarningsOverrideConfig.OverrideYieldPerHour
            ? new(Currency.CO, EarningsOverrideConfig.YieldPerHourOverrideValue)
            : GetHourlyEarnings(_simulation.Get().LocalPlayer.Countries.Count, TotalUpgradesDone);

    /// <summary>Returns the hourly earnings of a country, with extraLevels added to its upgrade level.</summary>
    public CurrencyAmount GetYieldFor(WorldV3CountryUpgradeModel country, int extraLevels = 0) =>
        GetHourlyEarnings(1, country.UpgradeLevel + extraLevels);

    public CurrencyAmount GetCostFor(WorldV3CountryUpgradeModel country)
    {
        EconomyFormulaHelper.CountryCount = 1;
        EconomyFormulaHelper.CountryLevel = country.UpgradeLevel;
        EconomyFormulaHelper.CountryCapturedIndex = country.CapturedCountryCount;
        return _economy.Get().GetSink(Config.CountryUpgradeSink);
    }

    /// <summary>
    /// Converts an amount in <see cref="Currency.CO_Multiplier"/>, a percentage of the hourly earnings, to a number of coins that
    /// is a multiple of 5. Returns other currencies unchanged.
    /// </summary>
    public CurrencyAmount ConvertEarningsPercentToCoins(CurrencyAmount amount)
    {
        const int nearest = 5;
        const int leastYield = 20;
        if (amount.Currency != Currency.CO_Multiplier)
            return amount;
        var yield = Math.Max(GetTotalYieldPerHour().Quantity, leastYield);
        var steps = Maths.Round(amount.Quantity / 100f * yield / nearest);
        return new(Currency.CO, Math.Max(steps, 1) * nearest);
    }

    /// <summary>Pays the earnings to the player and starts the next hour. Returns false if there is nothing to collect.</summary>
    /// <param name="coinStartPosition">Where the animated coins appear before they fly to the player's balance.</param>
    public bool TryClaimEarnings(Vector3 coinStartPosition)
    {
        if (
            !AreOfflineEarningsEnabled
            || ClaimState is not { IsClaimable: true, ClaimableAmount: var amount }
        )
            return false;
        LastClaim = WorldClock.UtcNow;
        CurrenciesController.AddCurrency(
            amount,
            Placement.worldv3_claim,
            hudOptions: CurrencyHudOptions.BurstParticles(coinStartPosition)
        );
        return true;
    }

    /// <summary>Sells the next upgrade level of a country. Returns false if there is none or if the player cannot pay.</summary>
    public bool TryUpgradeCountry(WorldV3CountryUpgradeModel country)
    {
        var cost = GetCostFor(country);
        if (
            country.IsCompleted
            || !CurrenciesController.SpendCurrency(cost, Placement.worldv3_upgrade)
        )
            return false;
        country.UpgradeLevel++;
        _simulation.Get().Save();
        TrackingHelper.TrackUpgrade(country.Country!.Code, "country", country.UpgradeLevel);
        ServiceController.Get<WorldEventBus>().FireCountryUpgradeChanged(country);
        return true;
    }

    CurrencyAmount GetHourlyEarnings(int countryCount, int upgradeLevels)
    {
        EconomyFormulaHelper.CountryCount = countryCount;
        EconomyFormulaHelper.CountryLevel = upgradeLevels;
        return _economy.Get().GetTap(Config.WorldEarningsTap);
    }
}
