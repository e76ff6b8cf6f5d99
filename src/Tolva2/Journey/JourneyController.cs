namespace Tolva2.Journey;

/// <summary>The campaign that can take the place of the map.</summary>
[StandIn("the journey")]
public static class JourneyController
{
    public static bool IsEnabled => false;
}
