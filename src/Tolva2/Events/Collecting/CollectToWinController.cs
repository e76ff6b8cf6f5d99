using Tolva2.Calendar;
using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.Sdk;

namespace Tolva2.Events;

/// <summary>
/// Controls an event of some days in which the player collects objects in the arena, such as snowmen in winter. Each of four
/// goals brings a reward. The player gets it on the home screen, or when the event ends.
/// </summary>
public sealed class CollectToWinController : HomeScreenEventController
{
    /// <summary>Id by which other code recognises the objects to collect, for example the radar power.</summary>
    public const string SpawneeId = "collect_to_win_collectable";

    readonly CachedService<ITimeController> _clock = new();

    public CollectToWinModel Model { get; } = DataFiles.Load<CollectToWinModel>("collecting.json");

    public CollectToWinThemeModel CurrentTheme => Model.GetTheme(_clock.Get().LocalNow.Date);

    /// <summary>Whether the event is active and the player has not yet received the reward for the last goal.</summary>
    public bool IsRunning =>
        Data.IsEventActive
        && EventsController.IsEventActive(GetEventId())
        && Data.LastClaimedMilestoneCollectibleCount < Model.Goals[^1];

    public int Count => Data.CurrentCollectibleCount;

    static CollectToWinDataModel Data => CollectToWinDataModel.Instance;

    protected override EventConfig Config => Rules;

    protected override bool ShouldOpenAutomatically => IsRunning && IsClaimable(NextGoalIndex);

    protected override string Title => "Event: Collect To Win";

    static CollectToWinConfig Rules => FeatureManager.Configuration.CollectToWin.Config;

    public override void OnServiceInitialize()
    {
        base.OnServiceInitialize();
        EventBus.CollectToWinCollect += OnCollected;
    }

    public override void Dispose()
    {
        EventBus.CollectToWinCollect -= OnCollected;
        base.Dispose();
    }

    public override void DrawDebuggerMenu(FieldGroup group) =>
        group.ButtonField("Add 10 Collectibles", () =>
        {
            for (var i = 0; i < 10; i++)
                OnCollected();
        });

    /// <summary>Gives the player any rewards that are left from the last event, then starts counting from 0.</summary>
    public override void OnEventStarted(int instanceId)
    {
        ClaimRewardsAndResetEvent();
        Data.IsEventActive = true;
        Refresh();
    }

    public override void OnEventExpired(int instanceId)
    {
        TrackingHelper.TrackFinishEvent(
            $"{CurrentTheme.Id.ToLowerInvariant()}_ended",
            new Dictionary<string, object> { ["collectible_count"] = Count }
        );
        ClaimRewardsAndResetEvent();
        Refresh();
    }

    public override void Open()
    {
        if (!IsRunning || Ui.CurrentScreen is CollectToWinScreenView)
            return;
        var (theme, seen) = (CurrentTheme, Data.LastSeenCollectibleCount);
        var firstNew = NextGoalIndex;
        Data.LastSeenCollectibleCount = Count;
        var rewards = Claim();
        Refresh();
        Ui.OpenScreenSync<CollectToWinScreenView>()?.Show(this, theme, seen, firstNew, rewards);
    }

    /// <summary>Returns the rewards for a goal. Index 0 is the goal that needs the fewest objects.</summary>
    public static IEnumerable<CurrencyAmount> GetGoalRewards(int goalIndex) =>
        (
            goalIndex switch
            {
                0 => Rules.FourthTap,
                1 => Rules.ThirdTap,
                2 => Rules.SecondTap,
                _ => Rules.FirstTap,
            }
        ).Select(GrantedPrizes.ResolvePrize);

    /// <summary>Index of the first goal whose reward the player has not received yet.</summary>
    int NextGoalIndex =>
        Model.Goals.Count(goal => goal <= Data.LastClaimedMilestoneCollectibleCount);

    bool IsClaimable(int goalIndex) =>
        goalIndex < Model.Goals.Length && Count >= Model.Goals[goalIndex];

    /// <summary>Gives the player the rewards for all goals that they have reached since the last call.</summary>
    List<GrantedPrizes> Claim()
    {
        var rewards = new List<GrantedPrizes>();
        for (var tier = NextGoalIndex; IsClaimable(tier); tier++)
        {
            Data.LastClaimedMilestoneCollectibleCount = Model.Goals[tier];
            rewards.Add(GrantedPrizes.Grant(GetGoalRewards(tier), Placement.collect_to_win_prize));
            TrackFunnelStep($"tier{tier + 1}_claimed");
        }
        Data.Save();
        return rewards;
    }

    /// <summary>Resets the count. Before that, gives the player the rewards that they have earned but not received.</summary>
    void ClaimRewardsAndResetEvent()
    {
        foreach (var prizes in Claim())
            prizes.RecordChestsToOpenAtHome();
        Data.IsEventActive = false;
        Data.HasIntroBeenDone = false;
        Data.CurrentCollectibleCount = 0;
        Data.LastSeenCollectibleCount = 0;
        Data.LastClaimedMilestoneCollectibleCount = 0;
        Data.Save();
    }

    void OnCollected()
    {
        if (!IsRunning)
            return;
        Data.CurrentCollectibleCount++;
        Data.Save();
        if (Ui.CurrentScreen is not GameScreenView match)
            return;
        var banners = match.GameplayNotificationController;
        if (banners.Find<CollectToWinHudView>() is not { } banner)
            banners.AddNotification(banner = new CollectToWinHudView(new()));
        banner.ShowProgress(CurrentTheme.CollectibleIcon, Count, Model.GetCurrentGoal(Count));
    }

    void TrackFunnelStep(string step) =>
        TrackingHelper.TrackFunnel($"{CurrentTheme.Id.ToLowerInvariant()}_event", step);

    /// <summary>Reports to analytics, once per event, that the player has come home with the first collected objects.</summary>
    void TrackIntroCompletion()
    {
        if (Count == 0 || Data.HasIntroBeenDone)
            return;
        Data.HasIntroBeenDone = true;
        Data.Save();
        TrackFunnelStep("intro_completed");
    }

    /// <summary>Updates the button on the home screen, and decides whether the next match has objects to collect.</summary>
    protected override void Refresh()
    {
        // An event can also end during a team battle, whose arena has nothing to collect.
        var arena = ServiceController.TryGet<SpawnManager>();
        arena?.UnregisterSpawnee(SpawneeId);
        if (!IsRunning)
        {
            Button.Disable();
            return;
        }
        arena?.RegisterSpawnee(
            new(SpawneeId, CollectToWinCollectibleView.MakeCollectibleTemplate(CurrentTheme))
            {
                CountPerLevel = Rules.CollectiblesPerGame,
                AnalyticsKey = $"{CurrentTheme.Id.ToLowerInvariant()}_collectible_count",
                RepositionIfInZone = true,
            }
        );
        Button.Initialize(EndDate);
        Button.SetIcon(CurrentTheme.CollectibleIcon);
        TrackIntroCompletion();
        Button.SetBadgeText($"{Count}");
        Button.SetBadgeFill(Model.CalculateProgress(Count), CurrentTheme.Colour);
    }
}
