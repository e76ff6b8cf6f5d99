using Tolva2.Boot;

namespace Tolva2.Presentation;

/// <summary>What is heard, as long as the player did not choose.</summary>
public sealed class AudioDefaultsConfig : SwitchConfig
{
    public bool SoundsEnabledByDefault = true;
    public bool MusicEnabledByDefault = false;
}
