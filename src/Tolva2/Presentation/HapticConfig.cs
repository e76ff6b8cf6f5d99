namespace Tolva2.Presentation;

[StandIn("all configurations")]
public sealed class HapticConfig
{
    public bool AndroidEnabledByDefault = true;
}
