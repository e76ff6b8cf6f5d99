using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Missions;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Connects matches with the world map. Each match adds progress to a country. When the country is conquered, the player chooses
/// the next one on the map, and a match starts there.
/// </summary>
public sealed class WorldFlowController : Component, IService
{
    const float HopSeconds = 1.3f;

    readonly CachedService<WorldController> _world = new();
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldContinentController> _continents = new();
    readonly CachedService<WorldQuestController> _quests = new();
    readonly CachedService<WorldUiController> _worldUi = new();
    readonly CachedService<LevelEndController> _levelEnd = new();
    readonly CachedService<StatisticsController> _statistics = new();

    static WorldDataModel DataModel => WorldDataModel.Instance;

    public void OnServiceInitialize()
    {
        if (JourneyController.IsEnabled)
            return;
        EventBus.CoreMatchFinished += OnGameEnd;
        _levelEnd.Get().Close += OnLevelEndClose;
        _world.Get().CountryChosen += OnCountryChosen;
        _world.Get().Completed += GoldenShieldPurchase.DeactivateAndRefund;
        if (WorldController.IsInWorldCompletedMode)
            GoldenShieldPurchase.DeactivateAndRefund();
    }

    protected override void OnDestroyed()
    {
        EventBus.CoreMatchFinished -= OnGameEnd;
        _levelEnd.TryGet()?.Close -= OnLevelEndClose;
        _world.TryGet()?.CountryChosen -= OnCountryChosen;
        _world.TryGet()?.Completed -= GoldenShieldPurchase.DeactivateAndRefund;
    }

    /// <summary>
    /// Opens the map if the player closed the game before choosing the next country, or before seeing a new continent. Returns
    /// true if the map is open.
    /// </summary>
    public bool OnMainMenuOpened()
    {
        if (JourneyController.IsEnabled)
            return false;
        // This must come before GetCurrentQuest, which can replace the quest that won the country.
        if (
            _quests.Get().IsNewestCountryFromQuest
            && !WorldController.MustChooseNextCountry
            && PrepareConquestCelebration(WorldWorldOpenTypes.RewardForLastQuest)
                is { UnlockContinent: not null } reward
        )
        {
            _world.Get().Open(reward);
            return true;
        }
        _quests.Get().GetCurrentQuest();
        _worldUi.Get().UpdateNotificationIcon();
        return WorldController.MustChooseNextCountry
            && TryOpenCountryChoice(PrepareUnseenConquestCelebration());
    }

    /// <summary>Starts the match of the active quest. The country that the player is conquering keeps its progress.</summary>
    public void StartQuestMatch()
    {
        if (_quests.Get().GetCurrentQuest() is not { IsOver: false } quest)
            return;
        _quests.Get().SetQuestBeingPlayedNow(true);
        TrackingHelper.OnQuestStarted(quest.TaskModel.Task);
        StartGame().Forget("Starting the match of the quest");
    }

    /// <summary>Called after a match in the normal mode. Saves the result and decides what the player sees next.</summary>
    /// <param name="landPercent">The player's share of the arena, in percent.</param>
    void OnGameEnd(int landPercent)
    {
        ServiceController.Get<JourneyController>().OnMapMatchEnd();
        if (_quests.Get() is { IsQuestBeingPlayedNow: true, LatestQuest: { } quest })
            FinishQuestMatch(quest, landPercent);
        else if (DataModel.IsInWorldCompletedMode)
            ResumeConquestOrOpenHome();
        else
            FinishCountryMatch(Math.Max(landPercent, 1));
    }

    /// <summary>
    /// Saves the result of a quest's match. After a defeat, the player can try again until the quest's time is over.
    /// </summary>
    void FinishQuestMatch(WorldV3ActiveQuestModel quest, int landPercent)
    {
        _world.Get().TrySimulateWorldStep();
        DataModel.LastFillingCountryCode = quest.Country.Code;
        var isWon = quest.TaskInstance.IsCompleted || landPercent >= WorldDataModel.FullProgress;
        _quests.Get().SetQuestBeingPlayedNow(false);
        if (isWon)
        {
            quest.IsCompleted = true;
            _countries.Get().TryConquerCountry(quest.Country, byQuest: true);
        }
        _quests.Get().Save();
        DataModel.Save();
        _simulation.Get().Save();
        if (!isWon)
        {
            _world.Get().Open(new() { WasQuestFailed = true });
            return;
        }
        TrackingHelper.OnQuestCompleted(quest.TaskModel.Task);
        ShowLevelEndScreen(quest.Country, 0, WorldDataModel.FullProgress, quest);
    }

    /// <summary>
    /// Called after a match if the player owned the whole world. If opponents have come back since, the player chooses a country
    /// to conquer.
    /// </summary>
    void ResumeConquestOrOpenHome()
    {
        var simulation = _simulation.Get();
        if (!simulation.IsGoldenShieldActive)
            simulation.TryRespawnKilledPlayers(out _);
        simulation.Save();
        if (IsAnyCountryLeft())
        {
            DataModel.IsInWorldCompletedMode = false;
            DataModel.GamesPlayedSinceLastSimulationStep = 0;
            if (TryOpenCountryChoice(new() { OpenType = WorldWorldOpenTypes.ChooseInstantly }))
                return;
        }
        OpenHomeScreen();
    }

    /// <summary>Adds the result of a match to the country's progress. Saves everything before any animation starts.</summary>
    void FinishCountryMatch(int landPercent)
    {
        _world.Get().TrySimulateWorldStep();
        var country = _countries.Get().GetPlayerPlayingCountry()!;
        var from = DataModel.CurrentCountryProgressInt;
        DataModel.LastFillingCountryCode = country.Code;
        DataModel.CurrentCountryProgressInt = from + landPercent;
        _countries
            .Get()
            .TryConquerCountry(DataModel.CurrentCountryProgressInt, country, byQuest: false);
        DataModel.Save();
        _simulation.Get().Save();
        if (from < WorldDataModel.FullProgress)
            ShowLevelEndScreen(country, from, landPercent);
        else if (!TryOpenCountryChoice(new() { OpenType = WorldWorldOpenTypes.ChooseInstantly }))
            OpenHomeScreen();
    }

    /// <summary>Opens the screen that shows how much of the country the player has filled.</summary>
    /// <param name="quest">The quest that won the country, or null if the match was not for a quest.</param>
    void ShowLevelEndScreen(
        WorldV3CountryModel country,
        int percentBefore,
        int addedPercent,
        WorldV3ActiveQuestModel? quest = null
    ) =>
        _levelEnd
            .Get()
            .Open(
                new()
                {
                    Best = _statistics.Get().Model.BestScore,
                    IsNewBestScore = _statistics.Get().IsNewBestScore,
                    HadBestScore = _statistics.Get().HadBestScoreBeforeMatch,
                    SkinModel = ServiceController.Get<SkinController>().GetCurrentSkin(),
                    CountryModel = country,
                    From = percentBefore / (float)WorldDataModel.FullProgress,
                    FillAmount = addedPercent / (float)WorldDataModel.FullProgress,
                    IsPaintbucketEnabled = WorldController.IsPaintbucketEnabled(),
                    IsRvMultiplierEnabled = FeatureManager.Configuration.PaintMultiplier.IsEnabled,
                    IsQuest = quest is not null,
                    IsAnyCountryLeft = IsAnyCountryLeft,
                    ShowsPaintedShare = quest is not { IsInstantWin: false },
                }
            );

    void OnLevelEndClose(LevelEndModel levelEnd)
    {
        if (levelEnd.IsQuest)
            _world.Get().Open(PrepareConquestCelebration(WorldWorldOpenTypes.RewardForLastQuest));
        else if (!levelEnd.IsCountryCompleted)
            OpenHomeScreen();
        else if (!TryOpenCountryChoice(PrepareConquestCelebration(WorldWorldOpenTypes.Choose)))
        {
            OpenHomeScreen();
            ServiceController.Get<InstantWinController>().ShowWorldCompleted();
        }
    }

    /// <summary>Unlocks the next continent if it is due, and returns what the map needs to celebrate the conquest.</summary>
    WorldOpenModel PrepareConquestCelebration(WorldWorldOpenTypes openType) =>
        new()
        {
            OpenType = openType,
            UnlockContinent = _continents.Get().TryUnlockNextContinent(isCountryCompleted: true),
        };

    /// <summary>
    /// Used if the player closed the game before the map showed a conquest. Celebrates only if a continent was unlocked.
    /// Otherwise, the player chooses the next country at once.
    /// </summary>
    WorldOpenModel PrepareUnseenConquestCelebration()
    {
        var choice = PrepareConquestCelebration(WorldWorldOpenTypes.Choose);
        if (choice.UnlockContinent is null)
            choice.OpenType = WorldWorldOpenTypes.ChooseInstantly;
        return choice;
    }

    /// <summary>
    /// Opens the map to let the player choose the next country. If no country is left, the player owns the world and the map
    /// stays closed. Returns whether the map is open.
    /// </summary>
    bool TryOpenCountryChoice(WorldOpenModel openModel)
    {
        if (_world.Get().IsUnlocked && !IsAnyCountryLeft())
        {
            if (!DataModel.IsInWorldCompletedMode)
                _world.Get().SetInWorldCompletionMode();
            return false;
        }
        _world.Get().Open(openModel);
        return ServiceController.Get<UIController>().CurrentScreen is WorldScreenView;
    }

    /// <summary>Returns whether the player can conquer another country than the current one.</summary>
    bool IsAnyCountryLeft() =>
        _countries
            .Get()
            .TryGetPickableCountriesForLocalPlayer(
                _countries.Get().GetPlayerFillingCountry(),
                out _
            );

    void OnCountryChosen(WorldV3CountryModel country) =>
        HopToCountryAndStartMatch(country).Forget($"Starting the next match, in {country.Code},");

    async Task HopToCountryAndStartMatch(WorldV3CountryModel country)
    {
        Safely.Run(
            () => _worldUi.Get().StartCharacterHopTo(country),
            "Showing how the character hops to the next country"
        );
        if (await Wait.Seconds(HopSeconds).CancelIfDestroyed(this))
            await StartGame();
    }

    async Task StartGame()
    {
        _worldUi.Get().LockInputAndFadeOut();
        if (
            !await MapToMatchTransition.TryStartMatch(
                this,
                LoadingView.LoadingViewType.CloudTransition,
                _world.Get().Close
            )
        )
            _quests.Get().SetQuestBeingPlayedNow(false);
    }

    static void OpenHomeScreen() => ServiceController.Get<HomeController>().Open();
}
