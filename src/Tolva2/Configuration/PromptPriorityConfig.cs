namespace Tolva2.Configuration;

[UnusedSettings(Reason = "the home screen shows one thing at a time, in its own order")]
public sealed class PromptPriorityConfig : FeatureConfig
{
    public bool IsEnabled = true;
    public int NotAlwaysFeaturesInARow = 999;

    public override bool GetIsEnabledValue() => IsEnabled;
}
