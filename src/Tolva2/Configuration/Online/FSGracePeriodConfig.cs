namespace Tolva2.Configuration;

/// <summary>Keeps the first matches free of advertising. The game shows none anyway: this only changes the statistics.</summary>
public sealed class FSGracePeriodConfig : FeatureConfig
{
    public bool IsEnabled = true;
    public int FSDisabledUntilMatch = 3;

    public override bool GetIsEnabledValue() => IsEnabled;
}
