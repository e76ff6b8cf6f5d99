namespace Tolva2.Configuration;

[NotFollowedYet]
public sealed class PromptPriorityConfig : FeatureConfig
{
    public bool IsEnabled = true;
    public int NotAlwaysFeaturesInARow = 999;

    public override bool GetIsEnabledValue() => IsEnabled;
}
