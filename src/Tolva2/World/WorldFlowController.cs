using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.World;

/// <summary>What a match means for the map: its share fills the country, and a full country leads to the next one.</summary>
public sealed class WorldFlowController : IService, IDisposable
{
    readonly CachedService<WorldController> _world = new();
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldContinentController> _continents = new();
    readonly CachedService<LevelEndController> _levelEnd = new();
    readonly CachedService<InstantWinController> _instantWin = new();

    /// <summary>The player goes on to another country; it is not shown yet.</summary>
    WorldV3CountryModel? _nextCountry;

    /// <summary>It opened with that country, and is not shown yet either.</summary>
    WorldV3ContinentModel? _unlockedContinent;

    static WorldDataModel DataModel => WorldDataModel.Instance;

    public void OnServiceInitialize()
    {
        if (JourneyController.IsEnabled)
            return;
        EventBus.CoreMatchFinished += OnGameEnd;
        _levelEnd.Get().Close += OnLevelEndClose;
        // The game may have ended between a conquest and the next country.
        if (
            DataModel.CurrentCountryProgressInt >= WorldDataModel.FullProgress
            && !DataModel.IsInWorldCompletedMode
        )
            GoToNextCountry();
    }

    public void Dispose()
    {
        EventBus.CoreMatchFinished -= OnGameEnd;
        _levelEnd.TryGet()?.Close -= OnLevelEndClose;
    }

    public static void OnGameStart()
    {
        DataModel.CurrentCountryGamesStarted++;
        DataModel.Save();
    }

    /// <param name="score">The painted share of the arena, in percent.</param>
    void OnGameEnd(int score)
    {
        if (DataModel.IsInWorldCompletedMode)
            LookForNewCountries();
        else
            FillCountry(Math.Max(score, 1));
    }

    /// <summary>Opponents may have taken countries from the player who had them all.</summary>
    void LookForNewCountries()
    {
        var simulation = _simulation.Get();
        if (!simulation.IsGoldenShieldActive)
            simulation.TryRespawnKilledPlayers(out _);
        if (
            _countries
                .Get()
                .TryGetPickableCountriesForLocalPlayer(
                    _countries.Get().GetPlayerFillingCountry(),
                    out _
                )
        )
        {
            DataModel.IsInWorldCompletedMode = false;
            DataModel.GamesPlayedSinceLastSimulationStep = 0;
            GoToNextCountry();
        }
        OpenHome();
    }

    /// <summary>Everything is stored before the first picture of it is shown.</summary>
    void FillCountry(int share)
    {
        _world.Get().TrySimulateWorldStep();
        var country = _countries.Get().GetPlayerPlayingCountry()!;
        var from = DataModel.CurrentCountryProgressInt;
        DataModel.LastFillingCountryCode = country.Code;
        DataModel.CurrentCountryProgressInt = from + share;
        _countries
            .Get()
            .TryConquerCountry(DataModel.CurrentCountryProgressInt, country, byQuest: false);
        DataModel.Save();
        _simulation.Get().Save();
        if (from >= WorldDataModel.FullProgress)
        {
            GoToNextCountry();
            OpenHome();
            return;
        }
        _levelEnd
            .Get()
            .Open(
                new()
                {
                    Best = ServiceController.Get<StatisticsController>()!.BestBeforeMatch,
                    SkinModel = ServiceController.Get<SkinController>()!.GetCurrentSkin(),
                    CountryModel = country,
                    From = from / (float)WorldDataModel.FullProgress,
                    FillAmount = share / (float)WorldDataModel.FullProgress,
                    IsPaintbucketEnabled = WorldController.IsPaintbucketEnabled(),
                }
            );
    }

    void OnLevelEndClose(LevelEndModel levelEnd)
    {
        if (levelEnd.IsCountryCompleted)
            LeaveCountry(levelEnd.CountryModel);
        OpenHome();
    }

    void LeaveCountry(WorldV3CountryModel country)
    {
        _unlockedContinent = _continents
            .Get()
            .TryUnlockNextContinent(isCountryCompleted: true)
            ?.Continent;
        if (_countries.Get().TryGetPickableCountriesForLocalPlayer(country, out _))
            GoToNextCountry();
        else if (!DataModel.IsInWorldCompletedMode)
            _world.Get().SetInWorldCompletionMode();
    }

    void GoToNextCountry() => _nextCountry = _world.Get().PickNextCountry();

    static void OpenHome() => ServiceController.Get<HomeController>()!.Open();

    /// <summary>Tells at home what is new on the map: first a continent, then the next country.</summary>
    public bool CheckAndShow()
    {
        if (_unlockedContinent is { } continent)
        {
            _unlockedContinent = null;
            _instantWin.Get().ShowContinentUnlocked(continent);
            return true;
        }
        if (_nextCountry is not { } country)
            return false;
        _nextCountry = null;
        ServiceController.Get<UIController>()!.OpenPopup<NextCountryPopupView>()?.Show(country);
        return true;
    }
}
