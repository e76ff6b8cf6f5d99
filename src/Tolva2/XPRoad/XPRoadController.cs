using System.Globalization;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.XPRoad;

/// <summary>Turns experience into steps and ranks. It only reads the balance: who climbs keeps all experience.</summary>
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

    /// <summary>The road opens with the first country, and stays open for everybody who ever earned experience.</summary>
    public static bool IsEnabled =>
        Feature.IsEnabled
        && (
            CurrenciesController.GetCurrency(Currency.XP) > 0
            || ServiceController.TryGet<WorldJourneyAdapter>()?.TotalCountriesConqueredCount
                >= Feature.Config.LevelsCompletedFTA
        );

    public int CurrentXpBalance =>
        (int)Math.Min(CurrenciesController.GetCurrency(Currency.XP), int.MaxValue);

    public XPRoadStepModel CurrentStep => Model.GetStepAt(CurrentXpBalance);

    public float CurrentStepProgress => Model.GetCurrentStepProgress(CurrentXpBalance);

    public float TotalProgress => Model.GetTotalProgress(CurrentXpBalance);

    /// <summary>Reached and not claimed yet, in the order of the road.</summary>
    public IReadOnlyList<XPRoadStepModel> CompletedSteps => _unclaimedSteps;

    /// <summary>The player has been on the road.</summary>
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

    /// <summary>Leads the player to the road once, with the first experience. From then on there is a button at home.</summary>
    public bool CheckAndShow()
    {
        if (!IsEnabled || CurrentXpBalance == 0)
            return false;
        if (!IsFTUEComplete && ServiceController.TryGet<LoadingView>() is { } loading)
        {
            loading.Show(
                LoadingView.LoadingViewType.MaskedTransition,
                onCovered: Open,
                isFinished: static () => true
            );
            return true;
        }
        if (_ui.Get().CurrentScreen is HomeScreenView home)
            ShowButton(home);
        return false;
    }

    /// <summary>Lets the button at home show what came since the last time, once nothing else greets the player there.</summary>
    public void RefreshHomeButton()
    {
        if (!_button.IsAlive())
            return;
        _button.Show(this, animateGain: true);
        CachedStateOnHomeVisited.Update();
    }

    /// <summary>Pays a step, once.</summary>
    /// <param name="reward">As the player has seen it.</param>
    /// <param name="hudOptions">How it is seen to arrive.</param>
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

    /// <summary>The next step counts its time from now on.</summary>
    internal void SaveRankUpTime() =>
        TolvaStorage.SetString(
            LastRankUpKey,
            ServiceController
                .Get<ITimeController>()
                .LocalNow.ToString("G", CultureInfo.InvariantCulture)
        );

    /// <summary>Finds out where the player stands, and what that brings.</summary>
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

    /// <summary>For those who move the player along the road: nothing is paid for what lies behind.</summary>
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
        if (_ui.TryGet() is { CurrentScreen: HomeScreenView, CurrentPopup: null })
            RefreshHomeButton();
    }

    void ShowButton(HomeScreenView home)
    {
        if (!_button.IsAlive())
            home.AddSideButton(_button = XPRoadMainMenuButton.Make(new UiKit(), this));
        _button.Show(this, animateGain: false);
    }
}
