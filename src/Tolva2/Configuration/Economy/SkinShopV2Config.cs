namespace Tolva2.Configuration;

public sealed class SkinShopV2Config()
    : OptionalFeatureConfig(firstTimeAppearance: 3),
        IEconomyFeature
{
    /// <summary>Chance that a bot has another skin than a plain cube, in percent. Ignored if the game has heroes.</summary>
    [Limits(0, 100)]
    public float BotCustomSkinChance = 19;
    public string CommonSkinSink = "co_37";
    public string EpicSkinSink = "ge_12";

    IEnumerable<string> IEconomyFeature.DebugSinkIds => [CommonSkinSink, EpicSkinSink];
}
