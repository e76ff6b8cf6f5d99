namespace Tolva2.Presentation;

[StandIn("all configurations")]
public sealed class AudioDefaultsConfig
{
    public bool SoundsEnabledByDefault = true;
    public bool MusicEnabledByDefault = false;
}
