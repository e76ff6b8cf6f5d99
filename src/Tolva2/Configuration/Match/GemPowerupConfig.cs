namespace Tolva2.Configuration;

[UnusedSettings(Reason = "players wait a few seconds for a power-up instead of paying gems")]
public sealed class GemPowerupConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public int FirstGemCost = 3;
    public int BaseGemCost = 5;
    public int GemCostMultiplier = 2;
    public int CapPowerupCostAt = 6;
}
