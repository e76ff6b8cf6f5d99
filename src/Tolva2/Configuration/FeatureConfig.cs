namespace Tolva2.Configuration;

/// <summary>
/// What can be tuned of a feature. Its public fields carry the defaults; a configuration file may change each of them, under
/// the name of the class and the field.
/// </summary>
public abstract class FeatureConfig
{
    public virtual bool GetIsEnabledValue() => true;

    /// <summary>How many matches must have been played before the feature appears.</summary>
    public virtual int GetFirstTimeAppearanceValue() => 0;
}

/// <summary>A configuration that can switch its feature off, or put it off until some matches have been played.</summary>
public abstract class OptionalFeatureConfig(bool isEnabled = true, int firstTimeAppearance = 0)
    : FeatureConfig
{
    public bool IsEnabled = isEnabled;

    /// <summary>A very large one puts it off for good.</summary>
    [Limits(0, int.MaxValue)]
    public int FirstTimeAppearance = firstTimeAppearance;

    public override bool GetIsEnabledValue() => IsEnabled;

    public override int GetFirstTimeAppearanceValue() => FirstTimeAppearance;
}

/// <summary>A feature with its present configuration.</summary>
public abstract class Feature
{
    public abstract FeatureConfig Settings { get; }

    /// <summary>Switched on, and enough matches were played. The count is read anew each time.</summary>
    public bool IsEnabled =>
        Settings.GetIsEnabledValue()
        && FeatureManager.CurrentLevel >= Settings.GetFirstTimeAppearanceValue();

    /// <summary>Takes what the configuration files say.</summary>
    internal abstract void Load();
}

public sealed class Feature<TConfig> : Feature
    where TConfig : FeatureConfig, new()
{
    public TConfig Config { get; private set; } = new();

    public override FeatureConfig Settings => Config;

    public void Initialize(TConfig config) => Config = config;

    internal override void Load() => Initialize(ConfigurationOverrides.Current.Create<TConfig>());
}
