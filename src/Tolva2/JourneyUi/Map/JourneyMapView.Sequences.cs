using Tolva2.EconomyUi;
using Tolva2.Events;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>
/// The animations that the map plays after a conquest. The player can skip them with a click. If they fail with an exception, the
/// caller must handle it, so that the player can continue.
/// </summary>
public sealed partial class JourneyMapView
{
    const float FlightSeconds = 0.85f;

    /// <summary>Size of a country, in world units, above which the camera moves away to show all of it.</summary>
    const float LargeCountrySize = 90;

    /// <summary>Position of the player's character, relative to the flag of a conquered country.</summary>
    static readonly Vector2 CharacterOffsetFromFlag = new(-11, -5);

    Show? _show;

    static JourneyConfig Config => FeatureManager.Configuration.Journey.Config;

    static bool TapRequired => Config is { TapRequired: true, TransitionToGame: true };

    Show Show
    {
        get
        {
            if (_show is null)
            {
                var show = _show = new(Screen);
                Screen.TapToContinue += () => show.TrySkip();
            }
            return _show;
        }
    }

    public void PlayCharacterCheer() => Player.Cheer();

    /// <summary>Grants the reward of a reached goal, celebrates the conquest, and moves on to the next country.</summary>
    public async Task PlayCompletionSequence(JourneyCompletionSequenceModel sequence)
    {
        GrantedPrizes? prizes = null;
        if (sequence.IsGoalReached)
        {
            prizes = GrantedPrizes.Grant(
                [sequence.LastCountryTarget.Reward],
                Placement.journey_country_completed
            );
            sequence.ChestRewarded?.Invoke();
        }
        await Show.PlayAndWait(() => ShowConquestAndPrizes(sequence, prizes));
        await PlayTransitionToNextSequence(sequence);
    }

    public Task PlayWorldLeagueIntroSequence(JourneyCompletionSequenceModel sequence) =>
        Show.PlayAndWait(() => IntroduceEnemies(sequence));

    public Task PlayTransitionToNextSequence(JourneyCompletionSequenceModel sequence) =>
        Show.PlayAndWait(() => GoToNextCountry(sequence));

    async Task ShowConquestAndPrizes(JourneyCompletionSequenceModel sequence, GrantedPrizes? prizes)
    {
        var country = _views[_shown!.CurrentCountry];
        await ShowConquest(country, sequence);
        if (prizes is not null)
            await ShowReachedGoal(sequence, prizes);
        if (sequence.IsWorldCompletion)
            await IntroduceEnemies(sequence);
        else if (TapRequired)
            await WaitForTap();
        country.RemoveMark();
    }

    async Task ShowConquest(JourneyCountryView country, JourneyCompletionSequenceModel sequence)
    {
        SetInputEnabled(false);
        Screen.ShowOnlyMap();
        PlayerBubble.SetVisible(false, instantly: true);
        _celebrated = country;
        RefreshMarkerVisibility();
        Player.Position += CharacterOffsetFromFlag.WithZ(0);
        _camera.Get().SetLookAt(country, WorldCameraZoomLevels.Close);
        await Show.Pause(0.4f);
        await Show.WaitFor(country.PlantFlag());
        Confetti.PlayConquestEffects(country, _camera.Get());
        Player.Cheer();
        await Show.Pause(0.8f);
        if (Math.Max(country.Shape.Bounds.Size.X, country.Shape.Bounds.Size.Y) > LargeCountrySize)
            await Show.WaitFor(_camera.Get().FlyToFit(country, FlightSeconds));
        await AddToProgressBar(country, sequence);
    }

    async Task AddToProgressBar(JourneyCountryView country, JourneyCompletionSequenceModel sequence)
    {
        var card = Screen.CountryProgressView;
        card.SetType(GetProgressType(sequence.IsWorldLeague));
        card.SetProgress(
            sequence.InitialCountryCount,
            sequence.LastCountryTarget.Goal,
            isAnimated: false
        );
        card.SetReward(sequence.LastCountryTarget.Reward);
        card.SetEnabled(true, instantly: false);
        await Show.Pause(0.3f);
        await Show.WaitFor(
            card.PlayAddFlagAnimation(
                country.CountryModel,
                sequence.UpdatedCountryCount,
                _camera.Get().Camera.WorldToCanvas(country.GetCenterPosition().WithZ(0))
            )
        );
        await Show.Pause(0.5f);
    }

    /// <summary>Celebrates a goal that the player has reached, then shows the next goal in the progress bar.</summary>
    async Task ShowReachedGoal(JourneyCompletionSequenceModel sequence, GrantedPrizes prizes)
    {
        var card = Screen.CountryProgressView;
        await Show.WaitFor(card.PlayRewardEarnedAnimation());
        if (sequence.IsWorldCompletion)
            _camera
                .Get()
                .SetLookAt(
                    _views[_shown!.CurrentCountry],
                    WorldCameraZoomLevels.Far,
                    isAnimated: true,
                    FlightSeconds
                );
        await Show.WaitFor(Screen.CountriesCompletedView.Play(sequence));
        prizes.ShowPreviousBalances();
        prizes.FlyToHeader([card.RewardIcon]);
        await Show.Pause(sequence.LastCountryTarget.Reward.IsNormalCurrency() ? 1.4f : 0.3f);
        await prizes.OpenChests();
        ServiceController.Get<HeaderView>().Hide();
        Screen.CountriesCompletedView.Object.IsActive = false;
        card.SetType(GetProgressType(sequence.IsWorldCompletion || sequence.IsWorldLeague));
        card.SetProgress(
            sequence.CurrentCountryCount,
            sequence.NewCountryTarget.Goal,
            isAnimated: true
        );
        card.SetReward(sequence.NewCountryTarget.Reward);
    }

    /// <summary>Introduces the opponents of the world league, then shows on the globe which countries they own.</summary>
    async Task IntroduceEnemies(JourneyCompletionSequenceModel sequence)
    {
        if (_ui.Get().OpenPopup<WorldLeagueIntroScreenView>() is { } intro)
        {
            await intro.Play(sequence.EnemyProfiles);
            intro.Close();
        }
        sequence.WorldLeagueIntroCompleted?.Invoke();
        _shown = _shown! with { IsWorldLeague = true };
        ShowCountryOwners();
        await Show.Pause(0.6f);
    }

    async Task WaitForTap()
    {
        Screen.SetContinueEnabled(true);
        await Show.Pause(float.PositiveInfinity);
        Screen.SetContinueEnabled(false);
    }

    /// <summary>Lets the character hop to the next country. Then starts the next match, or opens the home screen.</summary>
    async Task GoToNextCountry(JourneyCompletionSequenceModel sequence)
    {
        SetInputEnabled(false);
        Screen.ShowOnlyMap();
        var next = _views[sequence.NextCountry];
        next.PrepareForPlayerArrival();
        await Show.Pause(0.4f);
        var hop = Player.AnimateHopSkinTo(next);
        await Show.Pause(0.3f);
        await Show.WaitFor(Task.WhenAll(hop, _camera.Get().FlyToFit(next, FlightSeconds)));
        await Show.Pause(0.5f);
        if (sequence.TransitionToGame)
            await MapToMatchTransition.TryStartMatch(
                this,
                LoadingView.LoadingViewType.JourneyCloudTransition
            );
        else
            ServiceController
                .Get<LoadingView>()
                .Show(
                    LoadingView.LoadingViewType.JourneyCloudTransition,
                    onCovered: OpenHomeScreen,
                    isFinished: () => true
                );
    }

    static void OpenHomeScreen()
    {
        ServiceController.Get<CountryShapesController>().RebuildCountryShape(force: false);
        ServiceController.Get<HomeController>().Open();
    }
}
