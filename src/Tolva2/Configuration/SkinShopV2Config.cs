namespace Tolva2.Configuration;

public sealed class SkinShopV2Config()
    : OptionalFeatureConfig(firstTimeAppearance: 3),
        IEconomyFeature
{
    /// <summary>In percent: how often a bot wears more than a plain cube.</summary>
    [Limits(0, 100)]
    public float BotCustomSkinChance = 19;
    public string CommonSkinSink = "co_37";
    public string EpicSkinSink = "ge_12";

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [CommonSkinSink, EpicSkinSink];
}
