namespace Tolva2.Configuration;

/// <summary>The newer look of some screens. The journey always has it.</summary>
public sealed class ReskinnedUIConfig : OptionalFeatureConfig
{
    public bool IsRevive = false;

    public override bool GetIsEnabledValue() =>
        IsEnabled || FeatureManager.Configuration.Journey.IsEnabled;

    /// <summary>The newer second chance.</summary>
    public bool IsReviveEnabled() => IsEnabled && IsRevive;
}
