namespace Tolva2.Configuration;

/// <summary>Countries are not upgraded; all of them together earn a fixed sum an hour.</summary>
public sealed class RemoveCountryUpgradesConfig : OptionalFeatureConfig
{
    public bool OverrideYieldPerHour = true;
    public int YieldPerHourOverrideValue = 200;
}
