using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>Answers for the map or for the journey, whichever is played.</summary>
[StandIn("the journey")]
public sealed class WorldJourneyAdapter : IService
{
    readonly CachedService<WorldCountryController> _countries = new();

    /// <summary>The name of the country that the match is played in.</summary>
    public string? PlayingCountryName => GetPlayingCountry()?.Name;

    public int CurrentCountryGamesStarted => WorldDataModel.Instance.CurrentCountryGamesStarted;

    public int TotalCountriesConqueredCount => WorldDataModel.Instance.TotalCountriesConqueredCount;

    public bool IsRoundArena => false;

    public int CurrentCountryProgress => WorldDataModel.Instance.CurrentCountryProgressInt;

    /// <summary>The country whose outline is the arena.</summary>
    public WorldV3CountryModel? GetPlayingCountry() => _countries.Get().GetPlayerPlayingCountry();

    public void OnGameStart() => WorldDataModel.Instance.CurrentCountryGamesStarted++;

    public void OnServiceInitialize() { }
}
