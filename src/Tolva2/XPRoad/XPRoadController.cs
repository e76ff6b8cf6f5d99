using System.Globalization;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>Manages the experience road, on which the player reaches steps and ranks. Experience is never spent.</summary>
public sealed class XPRoadController : IHomeScreenInterrupter, IDisposable
{
    public const string FirstRankId = "rank_0";

    const string RankKey = "Tolva2.XPRoad.CurrentRank";
    const string StepKey = "Tolva2.XPRoad.CurrentStep";
    const string VisitedKey = "Tolva2.XPRoad.FTUEComplete";
    const string LastRankUpKey = "Tolva2.XPRoad.LastRankUpDateTime";

    readonly CachedService<UIController> _ui = new();
    readonly List<XPRoadStepModel> _unclaimedSteps = [];

    XPRoadMainMenuButton? _button;

    public XPRoadController()
    {
        Model = new(Feature.Config);
        CachedStateOnHomeVisited = new(this, "OnHomeVisited");
        CachedStateOnXPRoadVisited = new(this, "OnXPRoadVisited");
    }

    public XPRoadModel Model { get; }

    /// <summary>Whether the road is available: the player has conquered a country, or already has experience.</summary>
    public static bool IsEnabled =>
        Feature.IsEnabled
        && (
            CurrenciesController.GetCurrency(Currency.XP) > 0
            || ServiceController.Get<WorldJourneyAdapter>().TotalCountriesConqueredCount
                >= Feature.Config.LevelsCompletedFTA
        );

    public int CurrentXpBalance =>
        (int)Math.Clamp(CurrenciesController.GetCurrency(Currency.XP), 0, int.MaxValue);

    public XPRoadStepModel CurrentStep => Model.GetStepAt(CurrentXpBalance);

    public float CurrentStepProgress => Model.GetCurrentStepProgress(CurrentXpBalance);

    public float TotalProgress => Model.GetTotalProgress(CurrentXpBalance);

    /// <summary>Steps that the player has reached but not claimed, in the order of the road.</summary>
    public IReadOnlyList<XPRoadStepModel> CompletedSteps => _unclaimedSteps;

    /// <summary>Whether the player has visited the road at least once.</summary>
    public bool IsFTUEComplete
    {
        get => TolvaStorage.GetInt(VisitedKey) == 1;
        internal set => TolvaStorage.SetInt(VisitedKey, value ? 1 : 0);
    }

    public XPRoadCachedState CachedStateOnHomeVisited { get; }

    public XPRoadCachedState CachedStateOnXPRoadVisited { get; }

    static Feature<XPRoadConfig> Feature => FeatureManager.Configuration.XPRoad;

    public void OnServiceInitialize()
    {
        if (!Feature.Config.IsEnabled)
            return;
        UpdateState();
        CachedStateOnHomeVisited.Validate();
        CachedStateOnXPRoadVisited.Validate();
        CurrenciesController.OnCurrencyChanged += OnCurrencyChanged;
    }

    public void Dispose() => CurrenciesController.OnCurrencyChanged -= OnCurrencyChanged;

    public void Open() => _ui.Get().OpenScreenSync<XPRoadScreenView>();

    /// <summary>
    /// Adds the button to the home screen once the player has experience. Opens the road if they have not visited it yet.
    /// </summary>
    public bool CheckAndShow()
    {
        if (!IsEnabled || CurrentXpBalance == 0)
            return false;
        if (_ui.Get().CurrentScreen is HomeScreenView home)
            ShowButton(home);
        if (IsFTUEComplete)
            return false;
        ServiceController
            .Get<LoadingView>()
            .Show(
                LoadingView.LoadingViewType.MaskedTransition,
                onCovered: Open,
                isFinished: static () => true
            );
        return true;
    }

    /// <summary>Animates new experience on the home screen button. Call this when no popup covers the button.</summary>
    public void RefreshHomeButton()
    {
        if (!_button.IsAlive())
            return;
        _button.Show(this, animateGain: true);
        CachedStateOnHomeVisited.Update();
    }

    /// <summary>Marks a step as completed and gives the player its reward. Does nothing if the step was claimed before.</summary>
    /// <param name="reward">The reward that the player was shown for this step.</param>
    /// <param name="hudOptions">The animation with which the reward arrives in the header.</param>
    public void CompleteStep(
        XPRoadStepModel step,
        CurrencyAmount reward,
        CurrencyHudOptions hudOptions = default
    )
    {
        if (!_unclaimedSteps.Remove(step))
            return;
        step.IsCompleted = true;
        if (reward.Currency != Currency.None)
            CurrenciesController.AddCurrency(
                reward,
                Placement.xp_road_rankup,
                hudOptions: hudOptions
            );
        TrackingHelper.TrackXPRankReached(
            step.Rank.RankId,
            $"{step.Rank.RankName} {StringUtils.IntToRoman(step.StarLevel)}",
            step.TotalXpRequired,
            TolvaStorage.GetString(LastRankUpKey)
        );
        SaveRankUpTime();
    }

    /// <summary>Saves the current time, which is tracked together with the next completed step.</summary>
    internal void SaveRankUpTime() =>
        TolvaStorage.SetString(
            LastRankUpKey,
            ServiceController
                .Get<ITimeController>()
                .LocalNow.ToString("G", CultureInfo.InvariantCulture)
        );

    /// <summary>Saves the player's rank and step, and finds the steps that the player can claim.</summary>
    internal void UpdateState()
    {
        var (xp, current) = (CurrentXpBalance, CurrentStep);
        if (TolvaStorage.GetString(RankKey, FirstRankId) != current.Rank.RankId)
            TolvaStorage.SetString(RankKey, current.Rank.RankId);
        if (TolvaStorage.GetInt(StepKey) != current.Index)
            TolvaStorage.SetInt(StepKey, current.Index);
        _unclaimedSteps.Clear();
        foreach (var step in Model.Steps)
            if (xp < step.TotalXpRequired)
                MarkIncomplete(step);
            else if (step.Index > 0 && !step.IsCompleted)
                _unclaimedSteps.Add(step);
    }

    /// <summary>For testers: marks all reached steps as completed, without rewards and animations.</summary>
    internal void CompleteStepsWithoutReward()
    {
        UpdateState();
        foreach (var step in _unclaimedSteps)
            step.IsCompleted = true;
        _unclaimedSteps.Clear();
        CachedStateOnXPRoadVisited.Update();
        CachedStateOnHomeVisited.Update();
    }

    static void MarkIncomplete(XPRoadStepModel step)
    {
        if (step.IsCompleted)
            step.IsCompleted = false;
    }

    void OnCurrencyChanged(CurrencyChange change)
    {
        if (change.Currency != Currency.XP)
            return;
        UpdateState();
        if (_ui.Get() is { CurrentScreen: HomeScreenView, CurrentPopup: null })
            RefreshHomeButton();
    }

    void ShowButton(HomeScreenView home)
    {
        if (!_button.IsAlive())
            home.AddSideButton(_button = new XPRoadMainMenuButton(new UiKit(), this));
        _button.Show(this, animateGain: false);
    }
}
