using System.Globalization;
using Tolva2.Cloud;
using Tolva2.Skins;

namespace Tolva2.Missions;

/// <summary>Notices that the player is back on the next day, and counts how often that happens in a row.</summary>
public sealed class PassiveDailyCheck : IService, IDisposable
{
    const string LastVisitKey = "LastConnectionV2";

    readonly CachedService<ITimeController> _time = new();
    readonly CachedService<AchievementManager> _achievements = new();
    readonly CachedService<MissionProgressController> _missions = new();

    public void OnServiceInitialize()
    {
        App.FocusChanged += OnFocusChanged;
        App.Paused += OnPaused;
        CheckDailyReward();
    }

    public void Dispose()
    {
        App.FocusChanged -= OnFocusChanged;
        App.Paused -= OnPaused;
    }

    /// <summary>Both days are those of the player's own calendar, wherever that is.</summary>
    public void CheckDailyReward()
    {
        var days = (_time.Get().LocalNow.Date - LastVisitDate)?.Days;
        if (days == 0)
            return;
        if (days == 1)
        {
            _achievements.Get().IncrementPersistentData(AchievementKeys.ConsecutiveDays, 1);
            _missions.TryGet()?.RegisterProgress(MissionMetrics.ConsecutiveDays, 1);
        }
        else if (days > 1)
        {
            _achievements.Get().SetPersistentData(AchievementKeys.ConsecutiveDays, 0, best: false);
            _missions.TryGet()?.ClearScope(MissionScopes.Days);
        }
        // Also where a clock that ran ahead had stored a later day.
        TolvaStorage.SetString(
            LastVisitKey,
            _time.Get().LocalNow.ToBinary().ToString(CultureInfo.InvariantCulture)
        );
    }

    /// <summary>The day of it; nothing for a new player.</summary>
    static DateTime? LastVisitDate =>
        TolvaStorage.GetDate(LastVisitKey) is var last && last != default ? last.Date : null;

    void OnFocusChanged(bool hasFocus)
    {
        if (hasFocus)
            CheckDailyReward();
    }

    void OnPaused(bool isPaused)
    {
        if (!isPaused)
            CheckDailyReward();
    }
}
