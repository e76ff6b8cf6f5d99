namespace Tolva2.Configuration;

/// <summary>The first matches are followed by no advertisement.</summary>
public sealed class FSGracePeriodConfig : FeatureConfig
{
    public bool IsEnabled = true;
    public int FSDisabledUntilMatch = 3;

    public override bool GetIsEnabledValue() => IsEnabled;
}
