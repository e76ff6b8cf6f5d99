namespace Tolva2.Configuration;

/// <summary>What is heard, as long as the player did not choose.</summary>
public sealed class AudioDefaultsConfig : OptionalFeatureConfig
{
    public bool SoundsEnabledByDefault = true;
    public bool MusicEnabledByDefault = false;
}
