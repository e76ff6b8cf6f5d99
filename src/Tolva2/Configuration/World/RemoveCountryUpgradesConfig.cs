namespace Tolva2.Configuration;

/// <summary>Turns off upgrades of countries. Together, all countries earn a fixed number of coins per hour.</summary>
public sealed class RemoveCountryUpgradesConfig : OptionalFeatureConfig
{
    public bool OverrideYieldPerHour = true;
    public int YieldPerHourOverrideValue = 200;
}
