using Tolva2.Debugging;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>The player's progress in conquering countries, no matter if the game has the world map or the journey.</summary>
public sealed class WorldJourneyAdapter : IService, ISaveStateDelegate
{
    const string JourneyState = "JourneyState";

    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<JourneyController> _journey = new();
    readonly WorldSaveStateController _world = new();

    /// <summary>The country whose shape the arena has.</summary>
    public WorldV3CountryModel? CurrentPlayerPlayingCountry =>
        IsJourneyEnabled
            ? _journey.Get().GetCurrentCountry()
            : _countries.Get().GetPlayerPlayingCountry();

    public int CurrentCountryGamesStarted =>
        IsJourneyEnabled
            ? JourneyData.CurrentCountryGamesStarted
            : World.CurrentCountryGamesStarted;

    public int OwnedCountryCount =>
        IsJourneyEnabled
            ? JourneyData.PlayerCountries.Count
            : _simulation.Get().LocalPlayer.Countries.Count;

    /// <summary>Number of conquests, including countries that the player lost and conquered again.</summary>
    public int TotalCountriesConqueredCount
    {
        get =>
            IsJourneyEnabled
                ? JourneyData.TotalCountriesConqueredCount
                : World.TotalCountriesConqueredCount;
        set
        {
            if (IsJourneyEnabled)
                JourneyData.TotalCountriesConqueredCount = value;
            else
                World.TotalCountriesConqueredCount = value;
        }
    }

    /// <summary>Whether the arena is round, because the player owns the whole world map and has no country to conquer.</summary>
    public bool IsRoundArena =>
        !IsJourneyEnabled
        && WorldController.IsInWorldCompletedMode
        && !World.IsOverrideFillingCountryActive;

    /// <summary>How much of the current country is filled, in percent.</summary>
    public int ProgressInt =>
        IsJourneyEnabled
            ? JourneyData.CurrentCountryProgress
            : WorldController.CurrentPlayerFillingProgressInt;

    static bool IsJourneyEnabled => JourneyController.IsEnabled;

    JourneyDataModel JourneyData => _journey.Get().DataModel;

    static WorldDataModel World => WorldDataModel.Instance;

    public void OnServiceInitialize() =>
        ServiceController.Get<SaveStateController>().AddDelegate(nameof(WorldJourneyAdapter), this);

    public void OnGameStart()
    {
        if (IsJourneyEnabled)
            _journey.Get().OnMatchStart();
        else
            WorldController.OnGameStart();
    }

    /// <summary>
    /// Adds progress from a bucket of paint. Returns the codes of the countries that the player owns in the journey. On the world
    /// map, the result is empty.
    /// </summary>
    /// <param name="amount">Progress to add, in percent of the country.</param>
    public IReadOnlyList<string> ApplyPaintbucket(float amount)
    {
        if (IsJourneyEnabled)
            return _journey.Get().ApplyPaintbucket(amount);
        ServiceController.Get<WorldController>().ApplyPaintbucket(amount);
        return [];
    }

    /// <summary>Loads sample progress for the map. The journey starts again with the countries of that map.</summary>
    public void ApplySaveState(SaveStateIds id)
    {
        _world.ApplySaveState(id);
        if (IsJourneyEnabled)
            _journey.Get().RestartJourney();
    }

    public IEnumerable<KeyValuePair<string, object>> BuildCurrentSaveState() =>
        IsJourneyEnabled ? [new(JourneyState, JourneyData.Save())] : _world.BuildCurrentSaveState();

    public void ResetToValue(IReadOnlyDictionary<string, object> state)
    {
        if (!IsJourneyEnabled)
            _world.ResetToValue(state);
        else if (state.TryGetValue(JourneyState, out var campaign))
            _journey.Get().Reset(JourneyDataModel.Parse($"{campaign}"));
        else
            _journey.Get().RestartJourney();
    }
}
