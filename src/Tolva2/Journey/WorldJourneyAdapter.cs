namespace Tolva2.Journey;

/// <summary>Answers for the map or for the journey, whichever is played.</summary>
[StandIn("the map and the journey")]
public sealed class WorldJourneyAdapter : IService
{
    /// <summary>The name of the country that the match is played in.</summary>
    public string? PlayingCountryName => null;

    public int CurrentCountryGamesStarted => 0;

    public int TotalCountriesConqueredCount => 0;

    public void OnServiceInitialize() { }
}
