namespace Tolva2.Configuration;

[UnusedSettings(Reason = "power-ups cost a short break or coins")]
public sealed class GemPowerupConfig() : OptionalFeatureConfig(isEnabled: false)
{
    public int FirstGemCost = 3;
    public int BaseGemCost = 5;
    public int GemCostMultiplier = 2;
    public int CapPowerupCostAt = 6;
}
