using Tolva2.Debugging;
using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>Answers for the map or for the journey, whichever is played.</summary>
public sealed class WorldJourneyAdapter : IService, ISaveStateDelegate
{
    const string JourneyState = "JourneyState";

    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<JourneyController> _journey = new();
    readonly WorldSaveStateController _world = new();

    /// <summary>The country whose outline is the arena.</summary>
    public WorldV3CountryModel? CurrentPlayerPlayingCountry =>
        IsJourneyEnabled
            ? _journey.Get().GetCurrentCountry()
            : _countries.Get().GetPlayerPlayingCountry();

    public int CurrentCountryGamesStarted =>
        IsJourneyEnabled
            ? JourneyData.CurrentCountryGamesStarted
            : World.CurrentCountryGamesStarted;

    /// <summary>How many countries the player has now.</summary>
    public int OwnedCountryCount =>
        IsJourneyEnabled
            ? JourneyData.PlayerCountries.Count
            : _simulation.TryGet()?.LocalPlayer.Countries.Count ?? 0;

    /// <summary>With those that were lost and taken again.</summary>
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

    /// <summary>Whoever owns the world plays on a round arena, unless a tester has chosen a country.</summary>
    public bool IsRoundArena =>
        !IsJourneyEnabled
        && WorldController.IsInWorldCompletedMode
        && !World.IsOverrideFillingCountryActive;

    /// <summary>How far the country is filled, from 0 to 100.</summary>
    public int ProgressInt =>
        IsJourneyEnabled
            ? JourneyData.CurrentCountryProgress
            : WorldController.CurrentPlayerFillingProgressInt;

    static bool IsJourneyEnabled => JourneyController.IsEnabled;

    JourneyDataModel JourneyData => _journey.Get().DataModel;

    static WorldDataModel World => WorldDataModel.Instance;

    public void OnServiceInitialize() =>
        ServiceController
            .TryGet<SaveStateController>()
            ?.AddDelegate(nameof(WorldJourneyAdapter), this);

    public void OnGameStart()
    {
        if (IsJourneyEnabled)
            _journey.Get().OnMatchStart();
        else
            WorldController.OnGameStart();
    }

    /// <summary>Pours more paint over the country. Answers the codes of what the journey's player owns then.</summary>
    /// <param name="amount">In percent of the country.</param>
    public IReadOnlyList<string> ApplyPaintbucket(float amount)
    {
        if (IsJourneyEnabled)
            return _journey.Get().ApplyPaintbucket(amount);
        ServiceController.Get<WorldController>().ApplyPaintbucket(amount);
        return [];
    }

    /// <summary>The journey begins anew, with what such a player has on the map.</summary>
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
