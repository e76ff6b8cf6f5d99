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

/// <summary>Saves the missions of the week and the challenges, grants prizes, and shows when the player can claim one.</summary>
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

    /// <summary>The missions of the current week, and the challenges.</summary>
    public MissionsStateModel StateModel { get; private set; } = null!;

    public static bool IsEnabled => Feature.Config.IsEnabled;

    public static bool IsEnabledAndFtaReached => Feature.IsEnabled;

    /// <summary>
    /// Whether the player can see the missions of the week. The season pass replaces them with its own missions. Challenges
    /// always continue.
    /// </summary>
    public static bool IsVisible => !FeatureManager.Configuration.SeasonPass.Config.IsEnabled;

    /// <summary>The last second of the current week, in local time.</summary>
    public static DateTime EndDate =>
        ServiceController
            .Get<ITimeController>()
            .LocalNow.Date.AddDays(DaysOfWeek - MissionsStateModel.GetAvailableDayIndex())
            .AddSeconds(-1);

    static Feature<WeeklyMissionsConfig> Feature => FeatureManager.Configuration.WeeklyMissions;

    static EventButtonView EventButton =>
        ServiceController.Get<EventButtonsGroupController>().GetEventButton(EventId.WeeklyMissions);

    bool AreChallengesEnabled =>
        IsEnabled
        && !(
            _characters.Get().IsEnabled
            && FeatureManager.Configuration.CharacterPowers.Config.DisableClassicChallenges
        );

    public void OnServiceInitialize()
    {
        _config = MissionConfigModel.Load();
        StateModel = Load() ?? MissionsStateModel.MakeNewWeek(_config, lastWeek: null);
        _progress
            .Get()
            .Count(() => IsEnabledAndFtaReached ? StateModel.GetCurrentDay().Missions : []);
        _progress.Get().Count(() => AreChallengesEnabled ? StateModel.SkinMissions : [], true);
        _progress.Get().MissionCompleted += OnMissionCompleted;
        _ui.Get().ScreenOpened += OnScreenOpened;
        EventBus.GamePausedResumedAllModes += SaveIfPaused;
        App.Paused += SaveIfPaused;
        App.Quitting += Save;
        EventButton.Click += Open;
        UnlockCompletedSkins();
    }

    public void Dispose()
    {
        EventBus.GamePausedResumedAllModes -= SaveIfPaused;
        App.Paused -= SaveIfPaused;
        App.Quitting -= Save;
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
    }

    public void Open() => _ui.Get().OpenScreenSync<MissionsScreenView>();

    /// <summary>Starts a new week if the last one is over. That can happen at any time, as the game may run for days.</summary>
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

    /// <summary>Returns the challenge that unlocks a skin, or null if there is none.</summary>
    public MissionInstanceModel? GetMissionForSkin(SkinModel skin) =>
        StateModel.GetMissionForSkinById(skin.Id)
        ?? (skin.ObsoleteId == "" ? null : StateModel.GetMissionForSkinById(skin.ObsoleteId));

    /// <summary>Returns all skins that the player can unlock with a challenge.</summary>
    public IEnumerable<SkinModel> GetMissionSkins() =>
        StateModel.SkinMissions.Select(mission => mission.PrizeSkin).OfType<SkinModel>();

    /// <summary>Returns the progress of the challenge that unlocks a skin, or null if there is none.</summary>
    public SkinUnlockRequirement? GetChallengeRequirement(SkinModel skin) =>
        AreChallengesEnabled && GetMissionForSkin(skin) is { } mission
            ? new(mission.GetDescription(), mission.CurrentActual, mission.TargetActual)
            : null;

    /// <summary>Gives the player the prize of a completed mission. Returns false if there is nothing to claim.</summary>
    /// <param name="from">Object from which the prize flies to the header.</param>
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

    /// <summary>Gives the player the prize of a day. Returns false if they have not claimed all of its missions yet.</summary>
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

    /// <summary>Replaces a mission if the player pays with a ticket, or waits a few seconds.</summary>
    /// <param name="onComplete">Called with the new mission, or with null if the player keeps the old one.</param>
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
                    // A new week may have begun while the player was waiting.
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

    /// <summary>
    /// Called at the end of a week. Gives the player all prizes that they have earned but not claimed. Chests open on the home
    /// screen.
    /// </summary>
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
                ServiceController
                    .Get<ChestsController>()
                    .SaveForHomeScreen(gain.ChestType, $"{Placement.mission_day_claimed}");
            else
                CurrenciesController.AddCurrency(gain, Placement.mission_day_claimed);
        }
    }

    /// <summary>Saves all missions. Too slow to call for each bit of progress during a match.</summary>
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
            Log.Error("The saved missions cannot be read; the player gets new ones", e);
            return null;
        }
    }

    void SaveIfPaused(bool isPaused)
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
            ServiceController.Get<WeeklyMissionsNotificationController>().Show(mission);
        Save();
        UpdateEventButton();
        TrackingHelper.TrackWeeklyMissionCompleted(
            StateModel.GetCurrentDayIndex(),
            mission.Mission.Id,
            mission.TargetActual
        );
    }

    /// <summary>Unlocks skins whose challenge is completed, but that are locked because the game was closed too early.</summary>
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
        var hasTab = _characters.Get().IsEnabled;
        if (hasTab)
            SetTabNotificationVisible(isOpen && StateModel.GetCurrentDay().IsAnythingClaimable);
        if (!isOpen)
            EventButton.Disable();
        if (!isOpen || hasTab)
            return;
        var day = StateModel.GetCurrentDay();
        EventButton.Initialize(EndDate);
        EventButton.IsAnimated = !day.IsClaimed;
        EventButton.SetClaimable(day.IsAnythingClaimable);
    }

    static void SetTabNotificationVisible(bool isVisible)
    {
        var bar = ServiceController.Get<NavBarController>();
        bar.SetClaimableState<MissionsScreenView>(isVisible);
        bar.SetNotificationActive<MissionsScreenView>(isVisible);
    }
}
