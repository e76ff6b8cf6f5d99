namespace Tolva2.Configuration;

/// <summary>What a new player is given, once.</summary>
public sealed class StartingCurrenciesConfig : FeatureConfig, IEconomyFeature
{
    public bool IsEnabled = true;
    public string[] TapIds = [];

    IEnumerable<string> IEconomyFeature.DebugTapIds => TapIds;

    public override bool GetIsEnabledValue() => IsEnabled;
}
