namespace Tolva2.Configuration;

/// <summary>
/// Base class for the settings of a feature. The public fields contain the defaults. A configuration file can override each
/// field, under the names of the class and the field.
/// </summary>
public abstract class FeatureConfig
{
    public virtual bool GetIsEnabledValue() => true;

    /// <summary>Returns how many matches the player must have started before the feature appears.</summary>
    public virtual int GetFirstTimeAppearanceValue() => 0;
}

/// <summary>Settings of a feature that can be turned off, or that appears only after a number of matches.</summary>
public abstract class OptionalFeatureConfig(bool isEnabled = true, int firstTimeAppearance = 0)
    : FeatureConfig
{
    public bool IsEnabled = isEnabled;

    /// <summary>How many matches the player must have started before the feature appears.</summary>
    [Limits(0, int.MaxValue)]
    public int FirstTimeAppearance = firstTimeAppearance;

    public override bool GetIsEnabledValue() => IsEnabled;

    public override int GetFirstTimeAppearanceValue() => FirstTimeAppearance;
}

/// <summary>A feature of the game together with its settings.</summary>
public abstract class Feature
{
    public abstract FeatureConfig Settings { get; }

    /// <summary>Whether the feature is on and the player has started enough matches. Can change after each match.</summary>
    public bool IsEnabled =>
        Settings.GetIsEnabledValue()
        && FeatureManager.CurrentLevel >= Settings.GetFirstTimeAppearanceValue();

    /// <summary>Replaces <see cref="Settings"/> with the defaults and the overrides from the configuration files.</summary>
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
