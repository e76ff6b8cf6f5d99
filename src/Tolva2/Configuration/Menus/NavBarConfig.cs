namespace Tolva2.Configuration;

/// <summary>Settings for the tabs at the bottom of the menu screens.</summary>
public sealed class NavBarConfig : FeatureConfig
{
    /// <summary>Whether skins and power-ups keep their own tabs if the game has heroes.</summary>
    public bool KeepClassicTabs = false;
}
