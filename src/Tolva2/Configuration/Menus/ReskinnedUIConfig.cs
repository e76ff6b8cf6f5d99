namespace Tolva2.Configuration;

/// <summary>Newer look of some screens. So far, only the popup for reviving has one.</summary>
public sealed class ReskinnedUIConfig : OptionalFeatureConfig
{
    public bool IsRevive = false;

    public override bool GetIsEnabledValue() =>
        IsEnabled || FeatureManager.Configuration.Journey.IsEnabled;

    /// <summary>Whether the popup for reviving has its newer look.</summary>
    public bool IsReviveEnabled() => IsEnabled && IsRevive;
}
