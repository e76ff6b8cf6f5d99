using Tolva2.Breaks;
using Tolva2.Characters;
using Tolva2.Cloud;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.WeeklyMissions;

namespace Tolva2.SeasonPass;

/// <summary>The missions that lead along the road: it keeps them, renews them in time, and pays them.</summary>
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

    /// <summary>Those that count.</summary>
    SeasonMissionModel[] _missions = [];

    /// <summary>One was done, paid or replaced.</summary>
    public event Action? ClaimableMissionCountChanged;

    public IReadOnlyList<SeasonMissionSection> Sections => _sections;

    public int ClaimableMissionsCount =>
        _sections.Sum(static section => section.ClaimableMissionCount);

    /// <summary>How often there were new missions today, with the first ones.</summary>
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

    /// <summary>New missions where the time of the old ones is over. What was done and not claimed is paid first.</summary>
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
        // All is paid, and the chests of an ended road neither make that longer nor begin the next one.
        if (_pass.Get().PendingSeasonEnding)
            _missions = [];
    }

    /// <summary>Pays a mission that is done; answers whether that was still to do.</summary>
    /// <param name="rewardMultiplier">More than 1 for those who took a break for it.</param>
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

    /// <summary>Another mission comes in the place of this one, for a short break or a ticket.</summary>
    /// <param name="onComplete">Called with the new one, or with none where the old one stays.</param>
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

    /// <summary>Who has claimed all missions of the day is given new ones; answers whether that is so.</summary>
    public bool LookForDailyMissionsRoundUp()
    {
        if (Daily.Missions.Any(static mission => !mission.Claimed))
            return false;
        DailyMissionsRound++;
        Daily.PickNewMissions(_pass.Get().Season, "next_round", DailyMissionsRound);
        OnMissionsChanged();
        return true;
    }

    /// <summary>For testers.</summary>
    internal void ForceCompleteAllMissions()
    {
        foreach (var mission in _missions)
            if (!mission.IsCompleted)
                _progress.Get().Complete(mission);
    }

    /// <inheritdoc cref="ForceCompleteAllMissions"/>
    internal void ForceReplaceAllMissions()
    {
        foreach (var mission in _missions)
            ReplaceMission(mission);
    }

    /// <summary>A new day may have begun during a break, and a card still shows what was here before.</summary>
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
            .TryGet<MissionProgressController>()
            ?.RegisterProgress(MissionMetrics.Cards, count, character: character);

    void OnMissionCompleted(MissionProgress progress)
    {
        if (progress is not SeasonMissionModel mission)
            return;
        TrackMissionEvent("completed", mission);
        ServiceController
            .TryGet<WeeklyMissionsNotificationController>()
            ?.Show(mission, SeasonViewConfig.ViewConfigForSeason(_pass.Get().Season).Shell);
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
