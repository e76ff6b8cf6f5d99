using System.Globalization;
using Tolva2.Cloud;
using Tolva2.Skins;

namespace Tolva2.Missions;

/// <summary>Notices when the player comes back on another day, and counts on how many days in a row they do so.</summary>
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

    /// <summary>Counts today as the next day in a row if the last visit was yesterday. Uses the player's local time.</summary>
    public void CheckDailyReward()
    {
        var days = (_time.Get().LocalNow.Date - LastVisitDate)?.Days;
        if (days == 0)
            return;
        if (days == 1)
        {
            _achievements.Get().IncrementPersistentData(AchievementKeys.ConsecutiveDays, 1);
            _missions.Get().RegisterProgress(MissionMetrics.ConsecutiveDays, 1);
        }
        else if (days > 1)
        {
            _achievements.Get().SetPersistentData(AchievementKeys.ConsecutiveDays, 0, best: false);
            _missions.Get().ClearScope(MissionScopes.Days);
        }
        // This also replaces a date in the future, which was stored while the clock was fast.
        TolvaStorage.SetString(
            LastVisitKey,
            _time.Get().LocalNow.ToBinary().ToString(CultureInfo.InvariantCulture)
        );
    }

    /// <summary>Date of the last visit without the time, or null for a new player.</summary>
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
