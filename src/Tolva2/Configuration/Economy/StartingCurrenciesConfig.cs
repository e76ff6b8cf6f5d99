namespace Tolva2.Configuration;

/// <summary>Coins, gems or tickets that a new player has at the beginning.</summary>
public sealed class StartingCurrenciesConfig : FeatureConfig, IEconomyFeature
{
    public bool IsEnabled = true;

    /// <summary>IDs of the amounts in data/economy.json.</summary>
    public string[] TapIds = [];

    IEnumerable<string> IEconomyFeature.DebugTapIds => TapIds;

    public override bool GetIsEnabledValue() => IsEnabled;
}
