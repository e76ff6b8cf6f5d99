namespace Tolva2.Cloud;

/// <summary>The device's time, moved by a stored distance, to look at other days.</summary>
[UnusedInGame(nameof(Changed), Reason = "time is asked for when it is needed")]
public sealed class DebugTimeController : ITimeController
{
    const string OffsetKey = "DebugDateOffset";
    const string SwitchKey = "UseDebugDate";

    /// <summary>The calendar ends somewhere.</summary>
    static readonly TimeSpan MaxOffset = TimeSpan.FromDays(365_000);

    public event Action? Changed;

    /// <summary>This clock counts in place of the usual one.</summary>
    public static bool IsEnabled
    {
        get => TolvaStorage.GetInt(SwitchKey) == 1;
        set
        {
            TolvaStorage.SetInt(SwitchKey, value ? 1 : 0);
            ServiceController.InvalidateCachedServices();
        }
    }

    public TimeSpan Offset
    {
        get =>
            TimeSpan.TryParse(OffsetString, out var offset) && offset.Duration() < MaxOffset
                ? offset
                : TimeSpan.Zero;
        set
        {
            OffsetString = $"{value}";
            PreferencesSaver.Save();
        }
    }

    public string OffsetString
    {
        get => TolvaStorage.GetString(OffsetKey);
        set => TolvaStorage.SetString(OffsetKey, value);
    }

    public DateTime UtcNow => Clock.UtcNow + Offset;

    public DateTime LocalNow => UtcNow.ToLocalTime();

    public DateTime LocalNowUncached => LocalNow;

    public bool IsSynced => true;

    public bool IsUnavailable => false;

    /// <summary>From now on this clock counts, and shows a day that is so much farther.</summary>
    public static void AdvanceDays(int days)
    {
        if (!IsEnabled)
            IsEnabled = true;
        if (ServiceController.TryGet<ITimeController>() is DebugTimeController clock)
            clock.EditDay(clock.Offset.Days + days);
    }

    public void StartSync() { }

    public void StopSync() { }

    public void EditMinute(int minutes) => ApplyOffset(new(Offset.Days, Offset.Hours, minutes, 0));

    public void EditHour(int hours) => ApplyOffset(new(Offset.Days, hours, Offset.Minutes, 0));

    public void EditDay(int days) => ApplyOffset(new(days, Offset.Hours, Offset.Minutes, 0));

    public void EditWeek(int weeks) => ApplyOffset(new(weeks * 7, Offset.Hours, Offset.Minutes, 0));

    public void ResetToDefault() => Offset = TimeSpan.Zero;

    void ApplyOffset(TimeSpan offset)
    {
        var isStepBack = offset < Offset;
        Offset = offset;
        if (isStepBack)
            EventBus.FireClockTurnedBack();
        Safely.Raise(Changed);
    }
}
