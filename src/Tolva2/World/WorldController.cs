using Tolva2.Characters;
using Tolva2.Missions;
using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>Carries the player from one country to the next, and gives the opponents their turn.</summary>
public sealed class WorldController : IService, IDisposable
{
    const int ChoosableCount = 3;

    /// <summary>After the world was completed, so much fewer opponents are in it; each turn brings some of them back.</summary>
    const float RemovedOpponentFraction = 0.6666666f;
    const float ReturningOpponentFraction = 0.33333334f;

    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldGoldenShieldController> _goldenShield = new();
    readonly CachedService<WorldDebuggingController> _debugging = new();

    WorldOpenModel _openModel = new();

    /// <summary>The map was opened, or closed.</summary>
    public event Action<bool, WorldOpenModel>? Opened;

    /// <summary>The next matches are played for this country, and the player sets out.</summary>
    public event Action<WorldV3CountryModel>? CountryChosen;

    /// <summary>The player owns the whole world.</summary>
    public event Action? Completed;

    /// <summary>The player owns a country.</summary>
    public bool IsUnlocked => _simulation.Get().LocalPlayer.Countries.Count > 0;

    /// <summary>The map shows what was won, or waits for a choice.</summary>
    public bool IsMapOpenForChoiceOrReward => _openModel.OpenType != WorldWorldOpenTypes.Default;

    public static bool IsInWorldCompletedMode => DataModel.IsInWorldCompletedMode;

    /// <summary>The country is full, and the player has not chosen the next one yet.</summary>
    public static bool MustChooseNextCountry =>
        DataModel.CurrentCountryProgressInt >= WorldDataModel.FullProgress
        && !IsInWorldCompletedMode;

    /// <summary>How far the country is filled, from 0 to 100.</summary>
    public static int CurrentPlayerFillingProgressInt =>
        IsInWorldCompletedMode ? 0 : DataModel.CurrentCountryProgressInt;

    static WorldDataModel DataModel => WorldDataModel.Instance;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    public void OnServiceInitialize()
    {
        var simulation = _simulation.Get();
        _countries.Get().CountryConquer += OnCountryConquered;
        simulation.PlayerCountriesChange += UpdateDominationProgress;
        // Who owns the whole world finds it so; rivals come back after the next match.
        if (!DataModel.IsInWorldCompletedMode)
            simulation.TryRespawnKilledPlayers(out _);
        if (DataModel.WorldDominationProgress < 0)
            UpdateDominationProgress();
        if (DataModel.TotalCountriesConqueredCount < 1 && IsUnlocked)
            DataModel.TotalCountriesConqueredCount = simulation.LocalPlayer.Countries.Count;
        _debugging.TryGet()?.UpdateCrashReportingKeys();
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

    /// <summary>Opens the map. Whoever shall choose a country there gets some to choose from.</summary>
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
    /// Takes the player to one of the countries to choose from. An opponent who owns it loses a shield first, or all of them when
    /// the game chose by itself.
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
        // Whoever is on the way already chooses no other one.
        _openModel = new();
        Safely.Raise(CountryChosen, newCountry);
    }

    /// <summary>Called after each match on the map; every few matches the opponents have their turn.</summary>
    public void TrySimulateWorldStep()
    {
        if (!IsUnlocked)
            return;
        DataModel.GamesPlayedSinceLastSimulationStep++;
        if (DataModel.GamesPlayedSinceLastSimulationStep < Config.StepSimulationPerGamesCount)
            return;
        DataModel.GamesPlayedSinceLastSimulationStep = 0;
        if (_goldenShield.TryGet() is not { IsGoldenShieldActive: true })
            DataModel.CurrentMaxOpponentCountDeduction = Math.Max(
                0,
                DataModel.CurrentMaxOpponentCountDeduction
                    - Maths.Round(Config.OpponentStartCount * ReturningOpponentFraction)
            );
        DataModel.Save();
        _simulation.Get().Step(canInteractWithPlayer: true);
        _debugging.TryGet()?.UpdateCrashReportingKeys();
    }

    /// <summary>The player owns all that there is to take.</summary>
    public void SetInWorldCompletionMode()
    {
        if (!DataModel.IsInWorldCompletedMode)
            DataModel.WorldCompletedCount++;
        DataModel.IsInWorldCompletedMode = true;
        DataModel.CurrentMaxOpponentCountDeduction = Maths.Round(
            Config.OpponentStartCount * RemovedOpponentFraction
        );
        DataModel.Save();
        _debugging.TryGet()?.UpdateCrashReportingKeys();
        TrackingHelper.OnWorldCompleted(DataModel.WorldCompletedCount);
        Safely.Raise(Completed);
    }

    /// <summary>Whether a bucket of paint may be offered after this match.</summary>
    public static bool IsPaintbucketEnabled()
    {
        var games = AnalyticsHelper.GetGameCount();
        var interval = Config.LevelEndPaintbucketShowInterval;
        return games >= Config.LevelEndPaintBucketFirstTimeAppearance
            && (interval == 0 || (games > 0 && games % interval == 0));
    }

    /// <summary>Pours more paint over the country.</summary>
    /// <param name="amount">In percent of the country.</param>
    public void ApplyPaintbucket(float amount)
    {
        DataModel.CurrentCountryProgressInt += Maths.Round(amount);
        DataModel.Save();
        if (_countries.Get().GetPlayerFillingCountry() is { } country)
            _countries
                .Get()
                .TryConquerCountry(DataModel.CurrentCountryProgressInt, country, byQuest: false);
        ServiceController.TryGet<MissionProgressController>()?.RegisterPaintWithoutLoop(amount);
    }

    /// <summary>The next matches are played for this country; an opponent who owns it loses it.</summary>
    void StartFillingCountry(WorldV3CountryModel country)
    {
        DataModel.CurrentCountryProgressInt = 0;
        DataModel.LastFillingCountryCode = DataModel.CurrentCountryCode;
        DataModel.CurrentCountryCode = country.Code;
        DataModel.CurrentCountryGamesStarted = 0;
        if (FeatureManager.Configuration.BestScorePerCountry.IsEnabled)
            ServiceController.TryGet<StatisticsController>()?.ResetBestScore();
        var simulation = _simulation.Get();
        if (simulation.GetCountryOwner(country) is { IsLocalPlayer: false } owner)
        {
            owner.Shields = 0;
            simulation.SetCountryOwner(country, null);
            simulation.Save();
        }
        DataModel.Save();
        _debugging.TryGet()?.UpdateCrashReportingKeys();
    }

    /// <summary>The next country of a given order, or those next to the player's newest one.</summary>
    IEnumerable<WorldV3CountryModel> FindChoosableCountries(WorldV3CountryModel? currentCountry)
    {
        var order = _fixedOrder.TryGet();
        if (order?.TryGetNextCountryOrExhaustOrder(currentCountry, out var next) == true)
            return [next];
        return FindCountriesNearPlayer()
            .Take(order is { IsEnabledAndApplied: true } ? 1 : ChoosableCount);
    }

    List<WorldV3CountryModel> FindCountriesNearPlayer()
    {
        var player = _simulation.Get().LocalPlayer;
        var neighbours = player.GetPickableCountries(
            excludePlayerCurrentFillingCountry: false,
            excludeLockedContinents: true
        );
        // Better a country overseas than none.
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
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.CountryCompletes, 1);
        EventBus.FireCountryComplete(CharactersManager.SelectedHero);
        _debugging.TryGet()?.UpdateCrashReportingKeys();
    }

    /// <summary>A quest may bring the last free country while another one is still being filled.</summary>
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
