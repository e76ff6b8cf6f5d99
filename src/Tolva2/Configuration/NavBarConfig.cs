namespace Tolva2.Configuration;

/// <summary>The tabs at the foot of the menu.</summary>
public sealed class NavBarConfig : FeatureConfig
{
    /// <summary>Skins and power-ups keep their tabs beside those of characters with powers.</summary>
    public bool KeepClassicTabs = false;
}
