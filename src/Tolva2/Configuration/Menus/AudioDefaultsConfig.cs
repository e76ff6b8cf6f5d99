namespace Tolva2.Configuration;

/// <summary>Whether sounds and music are on until the player changes them in the settings.</summary>
[UnusedSettings(nameof(IsEnabled), Reason = "these defaults always apply")]
public sealed class AudioDefaultsConfig : OptionalFeatureConfig
{
    public bool SoundsEnabledByDefault = true;
    public bool MusicEnabledByDefault = false;
}
