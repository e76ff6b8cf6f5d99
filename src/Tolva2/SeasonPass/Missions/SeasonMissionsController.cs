using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.Cloud;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.WeeklyMissions;

namespace Tolva2.SeasonPass;

/// <summary>Manages the missions of the season. They bring shells, which move the player along the season road.</summary>
public sealed class SeasonMissionsController : IService, IDisposable
{
    const string SeasonKey = "spm_cached_season";
    const string RoundKeyFormat = "spm_daily_round_{0}_{1}_{2}";

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<MissionProgressController> _progress = new();
    readonly CachedService<ITimeController> _time = new();

    readonly SeasonMissionSection[] _sections =
    [
        new(SeasonMissionPeriodicity.Daily, slotCount: 3),
        new(SeasonMissionPeriodicity.Weekly, slotCount: 1),
        new(SeasonMissionPeriodicity.Season, slotCount: 6),
    ];

    /// <summary>The missions whose progress is counted. None after the season has ended.</summary>
    SeasonMissionModel[] _missions = [];

    /// <summary>Raised when missions were completed, claimed or replaced.</summary>
    public event Action? ClaimableMissionCountChanged;

    public IReadOnlyList<SeasonMissionSection> Sections => _sections;

    public int ClaimableMissionsCount =>
        _sections.Sum(static section => section.ClaimableMissionCount);

    /// <summary>Number of today's set of daily missions, from 1 on. After all are claimed, the next set comes.</summary>
    public int DailyMissionsRound
    {
        get => TolvaStorage.GetInt(DailyRoundStorageKey, 1);
        private set => TolvaStorage.SetInt(DailyRoundStorageKey, value);
    }

    static Feature<SeasonPassConfig> Feature => FeatureManager.Configuration.SeasonPass;

    SeasonMissionSection Daily => _sections[0];

    string DailyRoundStorageKey
    {
        get
        {
            var today = _time.Get().LocalNow;
            return string.Format(null, RoundKeyFormat, today.Year, today.Month, today.Day);
        }
    }

    public void OnServiceInitialize()
    {
        if (!Feature.Config.IsEnabled)
            return;
        _progress.Get().Count(() => _missions);
        _progress.Get().MissionCompleted += OnMissionCompleted;
        _pass.Get().SeasonPassFtueValidation += Refresh;
        _pass.Get().SeasonBegun += Refresh;
        EventBus.CardsGained += RegisterGainedCards;
        Refresh();
    }

    public void Dispose() => EventBus.CardsGained -= RegisterGainedCards;

    /// <summary>Replaces the missions whose time is over. Completed ones are claimed for the player first.</summary>
    public void Refresh()
    {
        if (!_pass.Get().FtueValidated)
            return;
        var (season, now) = (_pass.Get().Season, _time.Get().LocalNow);
        var isSameSeason = TolvaStorage.GetInt(SeasonKey, -1) == season.Index;
        foreach (var section in _sections)
        {
            section.LoadSavedMissions(season, GetDailyMissionsRound(section));
            if (_pass.Get().PendingSeasonEnding)
                ClaimAllCompletedMissions(section);
            else if (!isSameSeason || !section.HasTimeLeft(now, season))
            {
                ClaimAllCompletedMissions(section);
                section.PickNewMissions(
                    season,
                    isSameSeason ? "refreshed" : "season_start",
                    GetDailyMissionsRound(section)
                );
                section.SetTime(now, season);
            }
        }
        TolvaStorage.SetInt(SeasonKey, season.Index);
        OnMissionsChanged();
        // Stops counting: chests that the player still opens from the ended road must not complete more missions.
        if (_pass.Get().PendingSeasonEnding)
            _missions = [];
    }

    /// <summary>Gives the player the shells for a completed mission. Returns false if it can no longer be claimed.</summary>
    /// <param name="rewardMultiplier">Factor for the shells. The player can raise it by waiting a few seconds.</param>
    public bool ClaimCompletedMission(SeasonMissionModel mission, int rewardMultiplier = 1)
    {
        if (!mission.IsClaimable || !IsStillOffered(mission))
            return false;
        var reward = mission.Reward * rewardMultiplier;
        mission.MarkClaimed();
        _pass.Get().GainSeasonResource(reward);
        TrackMissionEvent("claimed", mission);
        OnMissionsChanged();
        return true;
    }

    /// <summary>Replaces a mission with another one, in return for waiting a few seconds or for a ticket.</summary>
    /// <param name="onComplete">Called with the new mission, or with null if the old one stays.</param>
    public void Replace(
        SeasonMissionModel mission,
        Element source,
        Action<SeasonMissionModel?> onComplete
    ) =>
        ServiceController
            .Get<ZandorHalvexWrapper>()
            .ShowRVOrConsumeSkipIts(
                isEarned =>
                    onComplete(
                        isEarned && IsStillOffered(mission) ? ReplaceMission(mission) : null
                    ),
                Placement.season_pass_replace_mission,
                source
            );

    public SeasonMissionModel ReplaceMission(SeasonMissionModel mission)
    {
        var section = GetSection(mission);
        var slot = section.Missions.ToList().IndexOf(mission);
        section.Replace(mission, _pass.Get().Season, GetDailyMissionsRound(section));
        TrackMissionEvent("skipped", mission);
        OnMissionsChanged();
        return section.Missions[slot];
    }

    /// <summary>Gives the player new daily missions if all current ones are claimed. Returns whether they were.</summary>
    public bool LookForDailyMissionsRoundUp()
    {
        if (Daily.Missions.Any(static mission => !mission.Claimed))
            return false;
        DailyMissionsRound++;
        Daily.PickNewMissions(_pass.Get().Season, "next_round", DailyMissionsRound);
        OnMissionsChanged();
        return true;
    }

    /// <summary>For testers: completes all missions without playing.</summary>
    internal void ForceCompleteAllMissions()
    {
        foreach (var mission in _missions)
            if (!mission.IsCompleted)
                _progress.Get().Complete(mission);
    }

    /// <summary>For testers: replaces all missions without waiting or tickets.</summary>
    internal void ForceReplaceAllMissions()
    {
        foreach (var mission in _missions)
            ReplaceMission(mission);
    }

    /// <summary>Whether this is a current mission. A card may still show a mission that was replaced at midnight.</summary>
    bool IsStillOffered(SeasonMissionModel mission) =>
        GetSection(mission).Missions.Contains(mission);

    SeasonMissionSection GetSection(SeasonMissionModel mission) =>
        _sections[(int)mission.Periodicity];

    int? GetDailyMissionsRound(SeasonMissionSection section) =>
        section == Daily ? DailyMissionsRound : null;

    void ClaimAllCompletedMissions(SeasonMissionSection section)
    {
        foreach (var mission in section.Missions)
            ClaimCompletedMission(mission);
    }

    static void RegisterGainedCards(CharacterModel character, int count) =>
        ServiceController
            .Get<MissionProgressController>()
            .RegisterProgress(MissionMetrics.Cards, count, character: character);

    void OnMissionCompleted(MissionProgress progress)
    {
        if (progress is not SeasonMissionModel mission)
            return;
        TrackMissionEvent("completed", mission);
        ServiceController
            .Get<WeeklyMissionsNotificationController>()
            .Show(mission, SeasonViewConfig.ViewConfigForSeason(_pass.Get().Season).Shell);
        OnMissionsChanged();
    }

    void TrackMissionEvent(string eventName, SeasonMissionModel mission) =>
        TrackingHelper.TrackSeasonMissionEvent(
            eventName,
            mission.Kind.Id,
            GetSection(mission).Name,
            GetDailyMissionsRound(GetSection(mission))
        );

    void OnMissionsChanged()
    {
        _missions = [.. _sections.SelectMany(static section => section.Missions)];
        Safely.Raise(ClaimableMissionCountChanged);
    }
}
