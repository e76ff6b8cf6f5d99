using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>Answers for the map or for the journey, whichever is played.</summary>
[StandIn("the journey")]
public sealed class WorldJourneyAdapter : IService
{
    readonly CachedService<WorldCountryController> _countries = new();

    /// <summary>The country whose outline is the arena.</summary>
    public WorldV3CountryModel? CurrentPlayerPlayingCountry =>
        _countries.Get().GetPlayerPlayingCountry();

    public int CurrentCountryGamesStarted => WorldDataModel.Instance.CurrentCountryGamesStarted;

    public int TotalCountriesConqueredCount
    {
        get => WorldDataModel.Instance.TotalCountriesConqueredCount;
        set => WorldDataModel.Instance.TotalCountriesConqueredCount = value;
    }

    /// <summary>Whoever owns the world plays on a round arena, unless a tester has chosen a country.</summary>
    public bool IsRoundArena =>
        WorldController.IsInWorldCompletedMode
        && !WorldDataModel.Instance.IsOverrideFillingCountryActive;

    /// <summary>How far the country is filled, from 0 to 100.</summary>
    public int ProgressInt => WorldController.CurrentPlayerFillingProgressInt;

    public void OnGameStart() => WorldController.OnGameStart();
}
