using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>What the player's countries have earned.</summary>
/// <param name="ClaimableAmount">Nothing before an hour has passed, and never more than that of one hour.</param>
public readonly record struct WorldClaimStateModel(
    CurrencyAmount YieldPerHour,
    CurrencyAmount ClaimableAmount,
    TimeSpan TimeLeft
)
{
    /// <summary>From 0 to 1, where something can be claimed.</summary>
    public float ElapsedFraction => 1 - (float)(TimeLeft / WorldEconomyController.Interval);

    public bool IsClaimable => ClaimableAmount.Quantity > 0;
}

/// <summary>The countries of the player bring coins by the hour, and more once they are upgraded.</summary>
public sealed class WorldEconomyController : IService
{
    internal static readonly TimeSpan Interval = TimeSpan.FromHours(1);

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<EconomyController> _economy = new();

    /// <summary>Otherwise the yield is only a measure of other amounts.</summary>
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

    /// <summary>Of all countries together.</summary>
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

    /// <summary>The first hour begins with the first start.</summary>
    public void OnServiceInitialize() => LastClaim = LastClaim;

    public CurrencyAmount GetTotalYieldPerHour() =>
        EarningsOverrideConfig.OverrideYieldPerHour
            ? new(Currency.CO, EarningsOverrideConfig.YieldPerHourOverrideValue)
            : GetHourlyEarnings(_simulation.Get().LocalPlayer.Countries.Count, TotalUpgradesDone);

    /// <summary>What one country brings by itself, at this level or another.</summary>
    public CurrencyAmount GetYieldFor(WorldV3CountryUpgradeModel country, int extraLevels = 0) =>
        GetHourlyEarnings(1, country.UpgradeLevel + extraLevels);

    public CurrencyAmount GetCostFor(WorldV3CountryUpgradeModel country)
    {
        EconomyFormulaHelper.CountryCount = 1;
        EconomyFormulaHelper.CountryLevel = country.UpgradeLevel;
        EconomyFormulaHelper.CountryCapturedIndex = country.CapturedCountryCount;
        return _economy.Get().GetSink(Config.CountryUpgradeSink);
    }

    /// <summary>What is meant as a percentage of an hour's yield, in coins of five; anything else stays as it is.</summary>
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

    /// <summary>Pays what the countries have earned, if that is an hour's worth. The next hour begins.</summary>
    /// <param name="coinStartPosition">From here the coins fly.</param>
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

    /// <summary>Raises the level of a country, if the player can pay that.</summary>
    public bool TryUpgradeCountry(WorldV3CountryUpgradeModel country)
    {
        var cost = GetCostFor(country);
        if (country.IsCompleted || !CurrenciesController.CanSpendCurrency(cost))
            return false;
        CurrenciesController.SpendCurrency(cost, Placement.worldv3_upgrade);
        country.UpgradeLevel++;
        _simulation.Get().Save();
        TrackingHelper.TrackUpgrade(country.Country!.Code, "country", country.UpgradeLevel);
        ServiceController.TryGet<WorldEventBus>()?.FireCountryUpgradeChanged(country);
        return true;
    }

    CurrencyAmount GetHourlyEarnings(int countryCount, int upgradeLevels)
    {
        EconomyFormulaHelper.CountryCount = countryCount;
        EconomyFormulaHelper.CountryLevel = upgradeLevels;
        return _economy.Get().GetTap(Config.WorldEarningsTap);
    }
}
