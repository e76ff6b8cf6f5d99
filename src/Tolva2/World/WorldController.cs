using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>
/// Controls the player's way from country to country: opens the world map, starts the next country, and lets the opponents take
/// their turns between the matches.
/// </summary>
public sealed class WorldController : IService, IDisposable
{
    const int ChoosableCount = 3;

    /// <summary>Fraction of the opponents who stay away at first after the player has conquered the whole world.</summary>
    const float RemovedOpponentFraction = 0.6666666f;

    /// <summary>Fraction of the opponents who come back with each later turn, until all are there again.</summary>
    const float ReturningOpponentFraction = 0.33333334f;

    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldGoldenShieldController> _goldenShield = new();

    WorldOpenModel _openModel = new();

    /// <summary>
    /// Raised with true when the world map opens, and with false when it closes. The model says why it was opened.
    /// </summary>
    public event Action<bool, WorldOpenModel>? Opened;

    /// <summary>Raised when the next country has been chosen, just before the first match there.</summary>
    public event Action<WorldV3CountryModel>? CountryChosen;

    /// <summary>Raised when the player has conquered the whole world.</summary>
    public event Action? Completed;

    /// <summary>Whether the player owns a country. Opponents take no turns before that.</summary>
    public bool IsUnlocked => _simulation.Get().LocalPlayer.Countries.Count > 0;

    /// <summary>Whether the map celebrates a conquest or waits until the player has chosen the next country.</summary>
    public bool IsMapOpenForChoiceOrReward => _openModel.OpenType != WorldWorldOpenTypes.Default;

    public static bool IsInWorldCompletedMode => DataModel.IsInWorldCompletedMode;

    /// <summary>Whether the current country is completely filled, but the player has not chosen the next one yet.</summary>
    public static bool MustChooseNextCountry =>
        DataModel.CurrentCountryProgressInt >= WorldDataModel.FullProgress
        && !IsInWorldCompletedMode;

    /// <summary>How much of the current country is filled, from 0 to 100 percent.</summary>
    public static int CurrentPlayerFillingProgressInt =>
        IsInWorldCompletedMode ? 0 : DataModel.CurrentCountryProgressInt;

    static WorldDataModel DataModel => WorldDataModel.Instance;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    public void OnServiceInitialize()
    {
        var simulation = _simulation.Get();
        _countries.Get().CountryConquer += OnCountryConquered;
        simulation.PlayerCountriesChange += UpdateDominationProgress;
        // If the player owns the whole world, opponents do not return at the start of the game, but after the next match.
        if (!DataModel.IsInWorldCompletedMode)
            simulation.TryRespawnKilledPlayers(out _);
        if (DataModel.WorldDominationProgress < 0)
            UpdateDominationProgress();
        if (DataModel.TotalCountriesConqueredCount < 1 && IsUnlocked)
            DataModel.TotalCountriesConqueredCount = simulation.LocalPlayer.Countries.Count;
        _simulation.Get().UpdateCrashReportingKeys();
        DataModel.Save();
    }

    public void Dispose()
    {
        _countries.TryGet()?.CountryConquer -= OnCountryConquered;
        _simulation.TryGet()?.PlayerCountriesChange -= UpdateDominationProgress;
    }

    public static void OnGameStart()
    {
        DataModel.CurrentCountryGamesStarted++;
        DataModel.Save();
    }

    /// <summary>Opens the world map. If the player has to choose the next country, finds the countries to choose from.</summary>
    public void Open(WorldOpenModel openModel)
    {
        var filling = _countries.Get().GetPlayerFillingCountry();
        openModel.CurrentFillingCountry ??= filling;
        if (filling is not null)
            _countries
                .Get()
                .TryConquerCountry(DataModel.CurrentCountryProgressInt, filling, byQuest: false);
        _simulation.Get().TryReplenishShields();
        if (openModel.AsksForNextCountry)
            openModel.ChoosableCountries = [.. FindChoosableCountries(filling)];
        if (openModel is { AsksForNextCountry: true, ChoosableCountries: [] })
        {
            Log.Error(
                "World is opened to choose a country, but no countries are available to choose from."
            );
            openModel.OpenType = WorldWorldOpenTypes.Default;
        }
        DataModel.Save();
        _openModel = openModel;
        Safely.Raise(Opened, true, openModel);
    }

    public void Close()
    {
        _openModel = new();
        Safely.Raise(Opened, false, _openModel);
    }

    /// <summary>
    /// Called when the next country is chosen on the map. If an opponent owns the country, each click first breaks one of the
    /// opponent's shields. If isAutomated is true, the game has chosen the country, and shields do not matter.
    /// </summary>
    public void OnFillCountryClicked(WorldV3CountryModel newCountry, bool isAutomated)
    {
        if (!_openModel.ChoosableCountries.Contains(newCountry))
            return;
        var simulation = _simulation.Get();
        if (
            !isAutomated
            && simulation.GetCountryOwner(newCountry)
                is { IsLocalPlayer: false, Shields: > 0 } owner
        )
        {
            owner.Shields--;
            simulation.Save();
            owner.FireShieldsChangedByCountry(newCountry);
            return;
        }
        StartFillingCountry(newCountry);
        // Clears the countries to choose from, so that the player cannot choose another one during the animation.
        _openModel = new();
        Safely.Raise(CountryChosen, newCountry);
    }

    /// <summary>Called after each match. Once every few matches, lets the opponents take a turn.</summary>
    public void TrySimulateWorldStep()
    {
        if (!IsUnlocked)
            return;
        DataModel.GamesPlayedSinceLastSimulationStep++;
        if (DataModel.GamesPlayedSinceLastSimulationStep < Config.StepSimulationPerGamesCount)
            return;
        DataModel.GamesPlayedSinceLastSimulationStep = 0;
        if (!_goldenShield.Get().IsGoldenShieldActive)
            DataModel.CurrentMaxOpponentCountDeduction = Math.Max(
                0,
                DataModel.CurrentMaxOpponentCountDeduction
                    - Maths.Round(Config.OpponentStartCount * ReturningOpponentFraction)
            );
        DataModel.Save();
        _simulation.Get().Step(canInteractWithPlayer: true);
        _simulation.Get().UpdateCrashReportingKeys();
    }

    /// <summary>Called when there is no country left that the player could conquer.</summary>
    public void SetInWorldCompletionMode()
    {
        if (!DataModel.IsInWorldCompletedMode)
            DataModel.WorldCompletedCount++;
        DataModel.IsInWorldCompletedMode = true;
        DataModel.CurrentMaxOpponentCountDeduction = Maths.Round(
            Config.OpponentStartCount * RemovedOpponentFraction
        );
        DataModel.Save();
        _simulation.Get().UpdateCrashReportingKeys();
        TrackingHelper.OnWorldCompleted(DataModel.WorldCompletedCount);
        Safely.Raise(Completed);
    }

    /// <summary>Whether the player can be offered a bucket of paint after this match. It fills more of the country.</summary>
    public static bool IsPaintbucketEnabled()
    {
        var games = AnalyticsHelper.GetGameCount();
        var interval = Config.LevelEndPaintbucketShowInterval;
        return games >= Config.LevelEndPaintBucketFirstTimeAppearance
            && (interval == 0 || (games > 0 && games % interval == 0));
    }

    /// <summary>Fills more of the current country, after the player has accepted a bucket of paint.</summary>
    /// <param name="amount">The additional land, in percent of the country.</param>
    public void ApplyPaintbucket(float amount)
    {
        DataModel.CurrentCountryProgressInt += Maths.Round(amount);
        DataModel.Save();
        if (_countries.Get().GetPlayerFillingCountry() is { } country)
            _countries
                .Get()
                .TryConquerCountry(DataModel.CurrentCountryProgressInt, country, byQuest: false);
        ServiceController.Get<MissionProgressController>().RegisterPaintWithoutLoop(amount);
    }

    /// <summary>Makes this the current country, which the next matches fill. An opponent who owns the country loses it.</summary>
    void StartFillingCountry(WorldV3CountryModel country)
    {
        DataModel.CurrentCountryProgressInt = 0;
        DataModel.LastFillingCountryCode = DataModel.CurrentCountryCode;
        DataModel.CurrentCountryCode = country.Code;
        DataModel.CurrentCountryGamesStarted = 0;
        if (FeatureManager.Configuration.BestScorePerCountry.IsEnabled)
            ServiceController.Get<StatisticsController>().ResetBestScore();
        var simulation = _simulation.Get();
        if (simulation.GetCountryOwner(country) is { IsLocalPlayer: false } owner)
        {
            owner.Shields = 0;
            simulation.SetCountryOwner(country, null);
            simulation.Save();
        }
        DataModel.Save();
        _simulation.Get().UpdateCrashReportingKeys();
    }

    /// <summary>
    /// Returns the countries that the player can choose from. While there is a fixed order of countries, this is only one.
    /// Otherwise there are up to three near the player's newest country.
    /// </summary>
    IEnumerable<WorldV3CountryModel> FindChoosableCountries(WorldV3CountryModel? currentCountry)
    {
        var order = _fixedOrder.Get();
        if (order.TryGetNextCountryOrExhaustOrder(currentCountry, out var next))
            return [next];
        return FindCountriesNearPlayer().Take(order.IsEnabledAndApplied ? 1 : ChoosableCount);
    }

    List<WorldV3CountryModel> FindCountriesNearPlayer()
    {
        var player = _simulation.Get().LocalPlayer;
        var neighbours = player.GetPickableCountries(
            excludePlayerCurrentFillingCountry: false,
            excludeLockedContinents: true
        );
        // If nothing is left on the unlocked continents, the player may also choose a country on a locked one.
        return neighbours.Count > 0
            ? neighbours
            : player.GetPickableCountries(
                excludePlayerCurrentFillingCountry: false,
                excludeLockedContinents: false
            );
    }

    void OnCountryConquered()
    {
        if (!IsAnyCountryLeftToConquer())
            SetInWorldCompletionMode();
        ServiceController
            .Get<MissionProgressController>()
            .RegisterProgress(MissionMetrics.CountryCompletes, 1);
        EventBus.FireCountryComplete(CharactersManager.SelectedHero);
        _simulation.Get().UpdateCrashReportingKeys();
    }

    /// <summary>
    /// Whether the player can still conquer a country. The current one counts too: a quest may have conquered the last other
    /// country before the current one is filled.
    /// </summary>
    bool IsAnyCountryLeftToConquer()
    {
        var filling = _countries.Get().GetPlayerFillingCountry();
        return (filling is not null && !_simulation.Get().LocalPlayer.Countries.Contains(filling))
            || _countries.Get().TryGetPickableCountriesForLocalPlayer(filling, out _);
    }

    void UpdateDominationProgress() =>
        DataModel.WorldDominationProgress =
            (float)_simulation.Get().LocalPlayer.Countries.Count
            / _countries.Get().AllActiveCountries.Count;
}
