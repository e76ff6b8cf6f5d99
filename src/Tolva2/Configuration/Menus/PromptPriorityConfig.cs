namespace Tolva2.Configuration;

[UnusedSettings(Reason = "HomeScreenAuthorityController decides what the home screen shows first")]
public sealed class PromptPriorityConfig : FeatureConfig
{
    public bool IsEnabled = true;
    public int NotAlwaysFeaturesInARow = 999;

    public override bool GetIsEnabledValue() => IsEnabled;
}
