using Tolva2.Chests;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Missions;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.JourneyUi;

/// <summary>
/// Ties the matches to the journey: what was painted fills the country, and a full country leads over the map to the next. All that is
/// shown on the way is stored before.
/// </summary>
public sealed class JourneyFlowController : IHomeScreenInterrupter, IDisposable
{
    readonly CachedService<JourneyController> _journey = new();
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<JourneyMapView> _map = new();
    readonly CachedService<LevelEndController> _levelEnd = new();
    readonly CachedService<JourneyUiController> _journeyUi = new();

    JourneyDataModel Data => _journey.Get().DataModel;

    static JourneyBackgroundView? Background => ServiceController.TryGet<JourneyBackgroundView>();

    public void OnServiceInitialize()
    {
        EventBus.CoreMatchFinished += OnMatchEnd;
        _levelEnd.Get().UseScreen<JourneyLevelEndScreenView>();
        _levelEnd.Get().Close += OnLevelEndClose;
        _ui.Get().ScreenOpened += OnScreenOpened;
        GrantPendingReward();
    }

    public void Dispose()
    {
        EventBus.CoreMatchFinished -= OnMatchEnd;
        _levelEnd.TryGet()?.Close -= OnLevelEndClose;
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
    }

    /// <summary>Puts the country behind whatever screen is open.</summary>
    /// <param name="progress">From 0 to 1.</param>
    /// <param name="countryPlaceholder">Of the screen, where the country is to be seen.</param>
    public static void ShowBackgroundView(
        WorldV3CountryModel country,
        float progress,
        bool isOwnedByEnemy,
        Element countryPlaceholder
    )
    {
        if (Background is not { } background)
            return;
        background.SetCountry(country);
        background.SetProgress(progress);
        background.SetIsOwnedByEnemy(isOwnedByEnemy);
        background.CountryPlaceholder = countryPlaceholder;
        background.SetEnabled(true);
    }

    /// <summary>Home is where the country is that is being filled now. The first one that is won opens the way to the map.</summary>
    public void ShowCountryOnHomeScreen(HomeScreenView home)
    {
        home.Closed -= HideBackgroundView;
        home.Closed += HideBackgroundView;
        ShowBackgroundView(
            _journey.Get().GetCurrentCountry(),
            Data.CurrentCountryProgress / (float)JourneyDataModel.FullProgress,
            _journey.Get().IsCurrentCountryOwnedByEnemy,
            home.CountryContainer
        );
        ServiceController.TryGet<NavBarUnlocksController>()?.UpdateNavBar(GameMode.Default);
    }

    public static void HideBackgroundView() => Background?.SetEnabled(false);

    /// <summary>The enemies come home with news. Whoever has not met them yet, since the game was closed before, does so now.</summary>
    public bool CheckAndShow()
    {
        if (!Data.IsInWorldLeague)
            return false;
        _journey.Get().Enemies.TryAttack();
        if (Data.IsWorldLeagueIntroCompleted)
            return false;
        Show(IntroduceLeague).Forget("Meeting the enemies");
        return true;
    }

    /// <summary>What was earned is stored before the level end opens.</summary>
    /// <param name="landPercent">The painted share of the arena, in percent.</param>
    void OnMatchEnd(int landPercent)
    {
        var journey = _journey.Get();
        var statistics = ServiceController.Get<StatisticsController>();
        var share = Math.Max(landPercent, 1);
        var levelEnd = new LevelEndModel
        {
            Best = statistics.Model.BestScore,
            IsNewBestScore = statistics.IsNewBestScore,
            SkinModel = ServiceController.Get<SkinController>().GetCurrentSkin(),
            CountryModel = journey.GetCurrentCountry(),
            From = Data.CurrentCountryProgress / (float)JourneyDataModel.FullProgress,
            FillAmount = share / (float)JourneyDataModel.FullProgress,
            IsPaintbucketEnabled = WorldController.IsPaintbucketEnabled(),
            IsWorldLeague = Data.IsInWorldLeague,
            IsOwnedByEnemy = journey.IsCurrentCountryOwnedByEnemy,
        };
        levelEnd.SavePaint(() => journey.IncrementProgress(share));
        _levelEnd.Get().Open(levelEnd);
    }

    void OnLevelEndClose(LevelEndModel levelEnd)
    {
        if (levelEnd.IsCountryCompleted)
            Show(() => CelebrateConquest(levelEnd)).Forget("A conquest");
        else
            OpenHomeScreen();
    }

    async Task CelebrateConquest(LevelEndModel levelEnd)
    {
        var count = levelEnd.OldPlayerCountries.Count;
        var sequence = MakeCompletionSequence(count) with
        {
            IsWorldCompletion = !levelEnd.IsWorldLeague && count >= _journey.Get().CountryCount,
            IsWorldLeague = levelEnd.IsWorldLeague,
            ChestRewarded = _journey.Get().Rewards.ClearCachedReward,
        };
        if (sequence.IsGoalReached)
        {
            TrackingHelper.TrackJourneyCountryCompletionGoalReached(
                sequence.LastCountryTarget.Goal
            );
            sequence = sequence with
            {
                DeltaCountries = GetCountriesConqueredSinceLastGoal(
                    levelEnd.OldPlayerCountries,
                    sequence
                ),
            };
        }
        _journeyUi.Get().OpenScreen();
        _map.Get()
            .UpdateView(
                _journeyUi.Get().MakeMapUpdate() with
                {
                    CurrentCountry = levelEnd.CountryModel,
                    CurrentProgress = levelEnd.To,
                    PlayerCountryCount = count,
                    CountryTarget = sequence.LastCountryTarget,
                    IsWorldLeague = levelEnd.IsWorldLeague,
                }
            );
        await _map.Get().PlayCompletionSequence(sequence);
    }

    async Task IntroduceLeague()
    {
        var count = _journey.Get().CountryCount;
        var sequence = MakeCompletionSequence(count) with
        {
            IsWorldCompletion = true,
            IsWorldLeague = true,
        };
        _journeyUi.Get().OpenScreen();
        _map.Get()
            .UpdateView(
                _journeyUi.Get().MakeMapUpdate() with
                {
                    CurrentCountry = _journey
                        .Get()
                        .CountriesModel.GetCountryByCode(Data.FinishedCountryOrder[^1])!,
                    CurrentProgress = 1,
                    PlayerCountryCount = count - 1,
                    CountryTarget = sequence.LastCountryTarget,
                }
            );
        await _map.Get().PlayWorldLeagueIntroSequence(sequence);
        await _map.Get().PlayTransitionToNextSequence(sequence);
    }

    /// <param name="countryCountAfterConquest">What the player owned after the conquest.</param>
    JourneyCompletionSequenceModel MakeCompletionSequence(int countryCountAfterConquest) =>
        new()
        {
            NextCountry = _journey.Get().GetCurrentCountry(),
            InitialCountryCount = countryCountAfterConquest - 1,
            UpdatedCountryCount = countryCountAfterConquest,
            CurrentCountryCount = Data.PlayerCountries.Count,
            LastCountryTarget = JourneyRewardGoals.GetCountryTargetFor(
                countryCountAfterConquest - 1
            ),
            NewCountryTarget = JourneyRewardGoals.GetCountryTargetFor(Data.PlayerCountries.Count),
            EnemyProfiles = [.. Data.EnemyProfiles],
            WorldLeagueIntroCompleted = _journey.Get().League.SetWorldLeagueIntroCompleted,
            TransitionToGame = FeatureManager.Configuration.Journey.Config.TransitionToGame,
        };

    /// <summary>Those that came since the goal before; at the completion of the world, all.</summary>
    List<WorldV3CountryModel> GetCountriesConqueredSinceLastGoal(
        IReadOnlyList<string> ownedCountryCodes,
        JourneyCompletionSequenceModel sequence
    )
    {
        var before = JourneyRewardGoals
            .GetCountryTargetAt(sequence.LastCountryTarget.Index - 1)
            .Goal;
        return _journey
            .Get()
            .CountriesModel.GetCountriesByCodes(
                ownedCountryCodes.Skip(sequence.IsWorldCompletion ? 0 : before)
            );
    }

    void OnScreenOpened(UIScreenView screen)
    {
        if (screen is HomeScreenView home)
            ShowCountryOnHomeScreen(home);
        else if (screen is JourneyScreenView)
            // There the whole globe is seen, and not this one too.
            HideBackgroundView();
    }

    /// <summary>The game was closed before the reward could be handed out. A chest waits until the player is at home.</summary>
    void GrantPendingReward()
    {
        if (_journey.Get().Rewards.PendingRewardTapId is not { } tap)
            return;
        var reward = ChestsAdapter.ResolvePrize(tap);
        if (!reward.IsChest())
            CurrenciesController.AddCurrency(reward, Placement.journey_country_completed);
        else
            ServiceController.Get<ChestsController>().PreSave(reward.ChestType);
        _journey.Get().Rewards.ClearCachedReward();
    }

    /// <summary>Whatever cannot be shown holds nobody up.</summary>
    static async Task Show(Func<Task> show)
    {
        try
        {
            await show();
        }
        catch (OperationCanceledException)
        {
            // The player has left the map meanwhile.
        }
        catch (Exception e)
        {
            Log.Error("The journey cannot be shown", e);
            OpenHomeScreen();
        }
    }

    static void OpenHomeScreen() => ServiceController.Get<HomeController>().Open();
}
