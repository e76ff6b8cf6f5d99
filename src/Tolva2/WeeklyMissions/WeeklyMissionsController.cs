using Tolva2.Breaks;
using Tolva2.Calendar;
using Tolva2.Characters;
using Tolva2.Chests;
using Tolva2.Cloud;
using Tolva2.Economy;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.WeeklyMissions;

/// <summary>Owns the missions of the week and the challenges: keeps them, pays them, and says where they can be seen.</summary>
public sealed class WeeklyMissionsController : IService, IDisposable
{
    const string WeeklymissionsKey = "WeeklyMissions";
    const int DaysOfWeek = 7;
    const float SecondsToCount = 0.3f;

    readonly CachedService<MissionProgressController> _progress = new();
    readonly CachedService<SkinController> _skins = new();
    readonly CachedService<CharactersManager> _characters = new();
    readonly CachedService<UIController> _ui = new();

    MissionConfigModel _config = null!;

    /// <summary>The week that counts.</summary>
    public MissionsStateModel StateModel { get; private set; } = null!;

    public static bool IsEnabled => Feature.Config.IsEnabled;

    public static bool IsEnabledAndFtaReached => Feature.IsEnabled;

    /// <summary>The season pass has missions of its own. Challenges go on beside it.</summary>
    public static bool IsVisible => !FeatureManager.Configuration.SeasonPass.Config.IsEnabled;

    /// <summary>The last second of Sunday.</summary>
    public static DateTime EndDate =>
        ServiceController
            .Get<ITimeController>()
            .LocalNow.Date.AddDays(DaysOfWeek - MissionsStateModel.GetAvailableDayIndex())
            .AddSeconds(-1);

    static Feature<WeeklyMissionsConfig> Feature => FeatureManager.Configuration.WeeklyMissions;

    static EventButtonView? EventButton =>
        ServiceController
            .TryGet<EventButtonsGroupController>()
            ?.GetEventButton(EventId.WeeklyMissions);

    bool AreChallengesEnabled =>
        IsEnabled
        && !(
            _characters.TryGet() is { IsEnabled: true }
            && FeatureManager.Configuration.CharacterPowers.Config.DisableClassicChallenges
        );

    public void OnServiceInitialize()
    {
        _config = MissionConfigModel.Load();
        StateModel = Load() ?? MissionsStateModel.MakeNewWeek(_config, lastWeek: null);
        RefreshWeek();
        _progress
            .Get()
            .Count(() => IsEnabledAndFtaReached ? StateModel.GetCurrentDay().Missions : []);
        _progress.Get().Count(() => AreChallengesEnabled ? StateModel.SkinMissions : [], true);
        _progress.Get().MissionCompleted += OnMissionCompleted;
        _ui.Get().ScreenOpened += OnScreenOpened;
        EventBus.GamePausedResumedAllModes += OnPause;
        App.Paused += OnPause;
        App.Quitting += Save;
        EventButton?.Click += Open;
        ServiceController
            .TryGet<AchievementManager>()
            ?.UnlockRequirementProvider = GetChallengeRequirement;
        UnlockCompletedSkins();
    }

    public void Dispose()
    {
        EventBus.GamePausedResumedAllModes -= OnPause;
        App.Paused -= OnPause;
        App.Quitting -= Save;
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
    }

    public void Open() => _ui.Get().OpenScreenSync<MissionsScreenView>();

    /// <summary>A new week has new missions. Asked between matches, since the game may run for days.</summary>
    public void RefreshWeek()
    {
        if (!StateModel.IsMatchingCurrentDateWeek())
        {
            if (IsVisible)
                GrantUnclaimedPrizes();
            StateModel = MissionsStateModel.MakeNewWeek(_config, StateModel);
        }
        StateModel.UpdateDayStates();
        Save();
        UpdateEventButton();
    }

    /// <summary>The challenge that unlocks a skin, for those who show how far it is.</summary>
    public MissionInstanceModel? GetMissionForSkin(SkinModel skin) =>
        StateModel.GetMissionForSkinById(skin.Id)
        ?? (skin.ObsoleteId == "" ? null : StateModel.GetMissionForSkinById(skin.ObsoleteId));

    /// <summary>Those that can be had by a challenge.</summary>
    public IEnumerable<SkinModel> GetMissionSkins() =>
        StateModel.SkinMissions.Select(mission => mission.PrizeSkin).OfType<SkinModel>();

    SkinUnlockRequirement? GetChallengeRequirement(SkinModel skin) =>
        AreChallengesEnabled && GetMissionForSkin(skin) is { } mission
            ? new(mission.GetDescription(), mission.CurrentActual, mission.TargetActual)
            : null;

    /// <summary>Pays a mission that is done; answers whether that was still to do.</summary>
    /// <param name="from">Where the prize is seen to come from.</param>
    public bool Claim(MissionInstanceModel mission, MissionDayModel day, SceneObject from)
    {
        if (mission is not { IsCompleted: true, IsClaimed: false })
            return false;
        mission.IsClaimed = true;
        if (mission.PrizeCurrency is { } prize)
            CurrenciesController.AddCurrency(
                prize,
                Placement.mission_claimed,
                hudOptions: CurrencyHudOptions.BurstParticles(from)
            );
        Save();
        UpdateEventButton();
        TrackingHelper.TrackWeeklyMissionClaimed(
            day.Index,
            mission.Mission.Id,
            mission.TargetActual
        );
        if (day.IsClaimable)
            TrackingHelper.TrackWeeklyMissionDayCompleted(day.Index);
        return true;
    }

    /// <summary>Pays a day whose missions are all claimed; answers whether that was still to do.</summary>
    /// <param name="onSeen">Called when the player has seen the prize.</param>
    public bool Claim(MissionDayModel day, SceneObject from, Action onSeen)
    {
        if (!day.IsClaimable)
            return false;
        day.State = DayStates.Claimed;
        var prize = day.Reward;
        CurrenciesController.AddCurrency(
            prize,
            Placement.mission_day_claimed,
            hudOptions: prize.IsChest() ? default : CurrencyHudOptions.BurstParticles(from),
            onChestClosed: onSeen
        );
        if (!prize.IsChest())
            DelayedCall.After(SecondsToCount, onSeen);
        StateModel.UpdateDayStates();
        Save();
        UpdateEventButton();
        TrackingHelper.TrackWeeklyMissionDayClaimed(day.Index);
        return true;
    }

    /// <summary>Another mission comes in the place of this one, for a short break or a ticket.</summary>
    /// <param name="onComplete">Called with the new one, or with none where the old one stays.</param>
    public void Replace(
        MissionInstanceModel mission,
        MissionDayModel day,
        Element source,
        Action<MissionInstanceModel?> onComplete
    ) =>
        ServiceController
            .Get<ZandorHalvexWrapper>()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                {
                    // A new week may have begun during the break.
                    if (!isEarned || !StateModel.Days.Contains(day))
                    {
                        onComplete(null);
                        return;
                    }
                    var other = StateModel.ReplaceMission(mission, day);
                    Save();
                    TrackingHelper.TrackWeeklyMissionReplaced(
                        day.Index,
                        mission.Mission.Id,
                        mission.TargetActual
                    );
                    onComplete(other);
                },
                Placement.mission_replaced,
                source
            );

    /// <summary>Nobody loses what was done and not claimed in time. A chest waits at home.</summary>
    void GrantUnclaimedPrizes()
    {
        foreach (var day in StateModel.Days.Where(day => day.Missions.Count > 0))
        {
            foreach (var mission in day.Missions)
            {
                if (mission is { IsCompleted: true, IsClaimed: false, PrizeCurrency: { } prize })
                    CurrenciesController.AddCurrency(prize, Placement.mission_claimed);
                mission.IsClaimed |= mission.IsCompleted;
            }
            if (!day.IsClaimable)
                continue;
            var gain = day.Reward;
            if (gain.IsChest())
                SaveChestForHomeScreen(gain.ChestType);
            else
                CurrenciesController.AddCurrency(gain, Placement.mission_day_claimed);
        }
    }

    /// <summary>It counts for the new week, which begins right after this.</summary>
    static void SaveChestForHomeScreen(ChestType chest)
    {
        ServiceController.Get<ChestsController>().PreSave(chest);
        DelayedCall.NextFrame(() =>
            ChestsController.Count(chest, $"{Placement.mission_day_claimed}")
        );
    }

    /// <summary>Keeps what was counted; a match counts without writing.</summary>
    void Save()
    {
        if (!IsEnabled)
            return;
        TolvaStorage.SetString(WeeklymissionsKey, Json.SerializeWithReferences(StateModel));
    }

    MissionsStateModel? Load()
    {
        var text = TolvaStorage.GetString(WeeklymissionsKey);
        if (text == "")
            return null;
        try
        {
            var state = Json.ParseWithReferences<MissionsStateModel>(text);
            state?.ApplyConfig(_config);
            return state;
        }
        catch (Exception e)
        {
            Log.Error("The missions that were saved cannot be read", e);
            return null;
        }
    }

    void OnPause(bool isPaused)
    {
        if (isPaused)
            Save();
    }

    void OnScreenOpened(UIScreenView screen)
    {
        if (screen is Screens.HomeScreenView)
            RefreshWeek();
    }

    void OnMissionCompleted(MissionProgress progress)
    {
        if (progress is not MissionInstanceModel mission)
            return;
        if (mission.PrizeSkin is { } skin)
            _skins.Get().UnlockSkinById(skin.Id, mission.Mission.Id);
        else if (IsVisible)
            ServiceController.TryGet<WeeklyMissionsNotificationController>()?.Show(mission);
        Save();
        UpdateEventButton();
        TrackingHelper.TrackWeeklyMissionCompleted(
            StateModel.GetCurrentDayIndex(),
            mission.Mission.Id,
            mission.TargetActual
        );
    }

    /// <summary>Those whose challenge was done when the game ended too early.</summary>
    void UnlockCompletedSkins()
    {
        foreach (var mission in StateModel.SkinMissions)
            if (mission is { IsCompleted: true, PrizeSkin: { IsLocked: true } skin })
                _skins.Get().UnlockSkinById(skin.Id, mission.Mission.Id);
    }

    void UpdateEventButton()
    {
        if (!IsEnabledAndFtaReached)
            return;
        var isOpen = IsVisible && !StateModel.IsWeekCompleted();
        var hasTab = _characters.TryGet() is { IsEnabled: true };
        if (hasTab)
            SetTabNotificationVisible(isOpen && StateModel.GetCurrentDay().IsAnythingClaimable);
        if (!isOpen)
            EventButton?.Disable();
        if (!isOpen || hasTab || EventButton is not { } button)
            return;
        var day = StateModel.GetCurrentDay();
        button.Initialize(EndDate);
        button.IsAnimated = !day.IsClaimed;
        button.SetClaimable(day.IsAnythingClaimable);
    }

    static void SetTabNotificationVisible(bool isVisible)
    {
        var bar = ServiceController.TryGet<NavBarController>();
        bar?.SetClaimableState<MissionsScreenView>(isVisible);
        bar?.SetNotificationActive<MissionsScreenView>(isVisible);
    }
}
