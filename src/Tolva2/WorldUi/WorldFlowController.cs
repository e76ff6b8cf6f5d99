using Tolva2.Economy;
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
/// Ties the matches to the map: what was painted fills the country, a full country leads to the choice of the next one, and that
/// to its first match.
/// </summary>
public sealed class WorldFlowController : Component, IService
{
    const float HopSeconds = 1.3f;

    readonly CachedService<WorldController> _world = new();
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldContinentController> _continents = new();
    readonly CachedService<WorldQuestController> _quests = new();
    readonly CachedService<WorldUiController> _map = new();
    readonly CachedService<LevelEndController> _levelEnd = new();
    readonly CachedService<StatisticsController> _statistics = new();

    static long Stars => CurrenciesController.GetCurrency(Currency.XP);

    static WorldDataModel DataModel => WorldDataModel.Instance;

    public void OnServiceInitialize()
    {
        if (JourneyController.IsEnabled)
            return;
        EventBus.CoreMatchFinished += OnGameEnd;
        _levelEnd.Get().Close += OnLevelEndClose;
        _world.Get().CountryChosen += OnCountryChosen;
        _world.Get().Completed += GoldenShieldSale.TakeBack;
        if (WorldController.IsInWorldCompletedMode)
            GoldenShieldSale.TakeBack();
    }

    protected override void OnDestroyed()
    {
        EventBus.CoreMatchFinished -= OnGameEnd;
        _levelEnd.TryGet()?.Close -= OnLevelEndClose;
        _world.TryGet()?.CountryChosen -= OnCountryChosen;
        _world.TryGet()?.Completed -= GoldenShieldSale.TakeBack;
    }

    /// <summary>Whoever left the game before choosing the next country does so before anything else. True when the map opened.</summary>
    public bool OnMainMenuOpened()
    {
        if (JourneyController.IsEnabled)
            return false;
        // First, since a new quest would take the place of the one that brought the country.
        if (
            _quests.Get().IsNewestCountryFromQuest
            && !WorldController.MustChooseNextCountry
            && Celebration(WorldWorldOpenTypes.RewardForLastQuest)
                is { UnlockContinent: not null } reward
        )
        {
            _world.Get().Open(reward);
            return true;
        }
        _quests.Get().GetCurrentQuest();
        _map.Get().UpdateNotificationIcon();
        return WorldController.MustChooseNextCountry && GoToNextCountry(MissedCelebration());
    }

    /// <summary>The next match is played for the country of the quest; the one that is being filled waits.</summary>
    public void StartQuest()
    {
        if (_quests.Get().GetCurrentQuest() is not { IsOver: false } quest)
            return;
        _quests.Get().SetQuestBeingPlayedNow(true);
        TrackingHelper.OnQuestStarted(quest.TaskModel.Task);
        StartGame().Forget("The match of the quest");
    }

    /// <param name="score">The painted share of the arena, in percent.</param>
    void OnGameEnd(int score)
    {
        ServiceController.TryGet<JourneyController>()?.OnMapMatchEnd();
        if (_quests.Get() is { IsQuestBeingPlayedNow: true, LatestQuest: { } quest })
            SettleQuest(quest, score);
        else if (DataModel.IsInWorldCompletedMode)
            LookForNewCountries();
        else
            FillCountry(Math.Max(score, 1));
    }

    /// <summary>What was filled of another country stays as it is. Who has lost may try again while there is time.</summary>
    void SettleQuest(WorldV3ActiveQuestModel quest, int score)
    {
        _world.Get().TrySimulateWorldStep();
        DataModel.LastFillingCountryCode = quest.Country.Code;
        var stars = Stars;
        var isWon = quest.TaskInstance.IsCompleted || score >= WorldDataModel.FullProgress;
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
        ShowLevelEnd(quest.Country, 0, WorldDataModel.FullProgress, Stars - stars, quest);
    }

    /// <summary>Opponents may have taken countries from the player who had them all.</summary>
    void LookForNewCountries()
    {
        var simulation = _simulation.Get();
        if (!simulation.IsGoldenShieldActive)
            simulation.TryRespawnKilledPlayers(out _);
        simulation.Save();
        if (HasCountryAfter(_countries.Get().GetPlayerFillingCountry()))
        {
            DataModel.IsInWorldCompletedMode = false;
            DataModel.GamesPlayedSinceLastSimulationStep = 0;
            if (GoToNextCountry(new() { OpenType = WorldWorldOpenTypes.ChooseInstantly }))
                return;
        }
        OpenHome();
    }

    /// <summary>Everything is stored before the first picture of it is shown.</summary>
    void FillCountry(int share)
    {
        _world.Get().TrySimulateWorldStep();
        var country = _countries.Get().GetPlayerPlayingCountry()!;
        var (from, stars) = (DataModel.CurrentCountryProgressInt, Stars);
        DataModel.LastFillingCountryCode = country.Code;
        DataModel.CurrentCountryProgressInt = from + share;
        _countries
            .Get()
            .TryConquerCountry(DataModel.CurrentCountryProgressInt, country, byQuest: false);
        DataModel.Save();
        _simulation.Get().Save();
        if (from < WorldDataModel.FullProgress)
            ShowLevelEnd(country, from, share, Stars - stars);
        else if (!GoToNextCountry(new() { OpenType = WorldWorldOpenTypes.ChooseInstantly }))
            OpenHome();
    }

    /// <param name="stars">What the conquest brought, if it was one.</param>
    /// <param name="quest">It has won the country.</param>
    void ShowLevelEnd(
        WorldV3CountryModel country,
        int from,
        int share,
        long stars,
        WorldV3ActiveQuestModel? quest = null
    ) =>
        _levelEnd
            .Get()
            .Open(
                new()
                {
                    Best = _statistics.Get().Model.BestScore,
                    IsNewBestScore = _statistics.Get().IsNewBestScore,
                    SkinModel = ServiceController.Get<SkinController>().GetCurrentSkin(),
                    CountryModel = country,
                    From = from / (float)WorldDataModel.FullProgress,
                    FillAmount = share / (float)WorldDataModel.FullProgress,
                    IsPaintbucketEnabled = WorldController.IsPaintbucketEnabled(),
                    IsRvMultiplierEnabled = FeatureManager.Configuration.PaintMultiplier.IsEnabled,
                    IsQuest = quest is not null,
                    ShowsPaintedShare = quest is not { IsInstantWin: false },
                    EarnedStars = (int)stars,
                }
            );

    void OnLevelEndClose(LevelEndModel levelEnd)
    {
        if (levelEnd.IsQuest)
            _world.Get().Open(Celebration(WorldWorldOpenTypes.RewardForLastQuest));
        else if (!levelEnd.IsCountryCompleted)
            OpenHome();
        else if (!GoToNextCountry(Celebration(WorldWorldOpenTypes.Choose)))
        {
            OpenHome();
            ServiceController.Get<InstantWinController>().ShowWorldCompleted();
        }
    }

    /// <summary>The conquest is shown on the map, and a continent that came with it.</summary>
    WorldOpenModel Celebration(WorldWorldOpenTypes openType) =>
        new()
        {
            OpenType = openType,
            UnlockContinent = _continents.Get().TryUnlockNextContinent(isCountryCompleted: true),
        };

    /// <summary>For who closed the game before the map showed a conquest. Only a continent that came with it is worth telling again.</summary>
    WorldOpenModel MissedCelebration()
    {
        var choice = Celebration(WorldWorldOpenTypes.Choose);
        if (choice.UnlockContinent is null)
            choice.OpenType = WorldWorldOpenTypes.ChooseInstantly;
        return choice;
    }

    /// <summary>
    /// Lets the player choose on the map. Whoever finds nothing there to choose from owns the world. True when the map is open.
    /// </summary>
    bool GoToNextCountry(WorldOpenModel openModel)
    {
        if (_world.Get().IsUnlocked && !HasCountryAfter(_countries.Get().GetPlayerFillingCountry()))
        {
            if (!DataModel.IsInWorldCompletedMode)
                _world.Get().SetInWorldCompletionMode();
            return false;
        }
        _world.Get().Open(openModel);
        return ServiceController.Get<UIController>().CurrentScreen is WorldScreenView;
    }

    bool HasCountryAfter(WorldV3CountryModel? country) =>
        _countries.Get().TryGetPickableCountriesForLocalPlayer(country, out _);

    void OnCountryChosen(WorldV3CountryModel country) =>
        TravelTo(country).Forget($"The way to {country.Code}");

    async Task TravelTo(WorldV3CountryModel country)
    {
        Safely.Run(() => _map.Get().ShowWayTo(country), "The hop to the next country");
        if (await Wait.Seconds(HopSeconds).WhileAlive(this))
            await StartGame();
    }

    async Task StartGame()
    {
        _map.Get().Leave();
        if (
            !await WayToMatch.Take(
                this,
                LoadingView.LoadingViewType.CloudTransition,
                _world.Get().Close
            )
        )
            _quests.Get().SetQuestBeingPlayedNow(false);
    }

    static void OpenHome() => ServiceController.Get<HomeController>().Open();
}
