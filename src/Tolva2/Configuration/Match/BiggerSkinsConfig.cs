namespace Tolva2.Configuration;

public sealed class BiggerSkinsConfig() : OptionalFeatureConfig(isEnabled: false)
{
    [Limits(0.1, 10)]
    public float SkinSizeMultiplier = 1;
}
