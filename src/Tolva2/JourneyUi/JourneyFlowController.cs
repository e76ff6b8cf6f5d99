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
/// Connects matches with the journey. After a match, it fills the current country. After a conquest, it plays the way to the next
/// country on the map. Everything is saved before it is shown.
/// </summary>
public sealed class JourneyFlowController : IHomeScreenInterrupter, IDisposable
{
    readonly CachedService<JourneyController> _journey = new();
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<JourneyMapView> _map = new();
    readonly CachedService<LevelEndController> _levelEnd = new();
    readonly CachedService<JourneyUiController> _journeyUi = new();

    JourneyDataModel Data => _journey.Get().DataModel;

    static JourneyBackgroundView Background => ServiceController.Get<JourneyBackgroundView>();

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

    /// <summary>Shows a country on the small planet behind the open screen.</summary>
    /// <param name="progress">How much of the country is filled, from 0 to 1.</param>
    /// <param name="countryPlaceholder">Element of the open screen that marks where the country appears, and how wide.</param>
    public static void ShowBackgroundView(
        WorldV3CountryModel country,
        float progress,
        bool isOwnedByEnemy,
        Element countryPlaceholder
    )
    {
        var background = Background;
        background.SetCountry(country);
        background.SetProgress(progress);
        background.SetIsOwnedByEnemy(isOwnedByEnemy);
        background.CountryPlaceholder = countryPlaceholder;
        background.SetEnabled(true);
    }

    /// <summary>Shows the current country behind the home screen, and updates the tabs that conquests unlock.</summary>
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
        ServiceController.Get<NavBarUnlocksController>().UpdateNavBar(GameMode.Default);
    }

    public static void HideBackgroundView() => Background.SetEnabled(false);

    /// <summary>
    /// Lets opponents attack when the home screen opens. If the player has never seen the introduction of the opponents, because
    /// the game was closed too early, plays it now and returns true.
    /// </summary>
    public bool CheckAndShow()
    {
        if (!Data.IsInWorldLeague)
            return false;
        _journey.Get().Enemies.TryAttack();
        if (Data.IsWorldLeagueIntroCompleted)
            return false;
        PlayMapAnimations(IntroduceLeague).Forget("Introducing the opponents of the world league");
        return true;
    }

    /// <summary>Saves the progress of the match, then opens the screen that shows it.</summary>
    /// <param name="landPercent">The player's share of the arena, in percent.</param>
    void OnMatchEnd(int landPercent)
    {
        var journey = _journey.Get();
        var statistics = ServiceController.Get<StatisticsController>();
        var share = Math.Max(landPercent, 1);
        var levelEnd = new LevelEndModel
        {
            Best = statistics.Model.BestScore,
            IsNewBestScore = statistics.IsNewBestScore,
            HadBestScore = statistics.HadBestScoreBeforeMatch,
            SkinModel = ServiceController.Get<SkinController>().GetCurrentSkin(),
            CountryModel = journey.GetCurrentCountry(),
            From = Data.CurrentCountryProgress / (float)JourneyDataModel.FullProgress,
            FillAmount = share / (float)JourneyDataModel.FullProgress,
            IsPaintbucketEnabled = WorldController.IsPaintbucketEnabled(),
            IsWorldLeague = Data.IsInWorldLeague,
            IsOwnedByEnemy = journey.IsCurrentCountryOwnedByEnemy,
        };
        levelEnd.OldPlayerCountries = journey.IncrementProgress(share);
        _levelEnd.Get().Open(levelEnd);
    }

    void OnLevelEndClose(LevelEndModel levelEnd)
    {
        if (levelEnd.IsCountryCompleted)
            PlayMapAnimations(() => CelebrateConquest(levelEnd))
                .Forget("Celebrating a conquest on the map");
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

    /// <summary>Returns the data for the animations that the map plays after a conquest.</summary>
    /// <param name="countryCountAfterConquest">How many countries the player owned right after the conquest.</param>
    JourneyCompletionSequenceModel MakeCompletionSequence(int countryCountAfterConquest) =>
        new()
        {
            NextCountry = _journey.Get().GetCurrentCountry(),
            InitialCountryCount = countryCountAfterConquest - 1,
            UpdatedCountryCount = countryCountAfterConquest,
            CurrentCountryCount = Data.PlayerCountries.Count,
            LastCountryTarget = JourneyRewardGoalFinder.GetCountryTargetFor(
                countryCountAfterConquest - 1
            ),
            NewCountryTarget = JourneyRewardGoalFinder.GetCountryTargetFor(
                Data.PlayerCountries.Count
            ),
            EnemyProfiles = [.. Data.EnemyProfiles],
            WorldLeagueIntroCompleted = _journey.Get().League.SetWorldLeagueIntroCompleted,
            TransitionToGame = FeatureManager.Configuration.Journey.Config.TransitionToGame,
        };

    /// <summary>Returns the countries conquered since the previous goal, or all after the conquest of the whole world.</summary>
    List<WorldV3CountryModel> GetCountriesConqueredSinceLastGoal(
        IReadOnlyList<string> ownedCountryCodes,
        JourneyCompletionSequenceModel sequence
    )
    {
        var before = JourneyRewardGoalFinder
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
            // The journey's map shows the whole globe, so the small planet is not needed.
            HideBackgroundView();
    }

    /// <summary>Grants a reward that was earned just before the game was closed. A chest opens on the home screen.</summary>
    void GrantPendingReward()
    {
        if (_journey.Get().Rewards.PendingRewardTapId is not { } tap)
            return;
        var reward = ChestsAdapter.ResolvePrize(tap);
        if (!reward.IsChest())
            CurrenciesController.AddCurrency(reward, Placement.journey_country_completed);
        else
            ServiceController
                .Get<ChestsController>()
                .SaveForHomeScreen(reward.ChestType, $"{Placement.journey_country_completed}");
        _journey.Get().Rewards.ClearCachedReward();
    }

    /// <summary>Plays animations on the map. If they fail, opens the home screen, so that the player can continue.</summary>
    static async Task PlayMapAnimations(Func<Task> show)
    {
        try
        {
            await show();
        }
        catch (OperationCanceledException)
        {
            // The player has left the map, which cancels the animations.
        }
        catch (Exception e)
        {
            Log.Error("An animation on the journey's map failed; the home screen opens instead", e);
            OpenHomeScreen();
        }
    }

    static void OpenHomeScreen() => ServiceController.Get<HomeController>().Open();
}
