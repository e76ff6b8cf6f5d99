namespace Tolva2.Cloud;

/// <summary>Clock for testers: the device's time plus a saved offset, to try out the game on other days.</summary>
[UnusedInGame(nameof(Changed), Reason = "other code reads the time when it needs it")]
public sealed class DebugTimeController : ITimeController
{
    const string OffsetKey = "DebugDateOffset";
    const string SwitchKey = "UseDebugDate";

    /// <summary>Larger offsets are ignored, because the date could leave the range of <see cref="DateTime"/>.</summary>
    static readonly TimeSpan MaxOffset = TimeSpan.FromDays(365_000);

    public event Action? Changed;

    /// <summary>Whether the game uses this clock instead of the normal one.</summary>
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

    /// <summary>Makes the game use this clock, and moves its date forward by this number of days.</summary>
    public static void AdvanceDays(int days)
    {
        if (!IsEnabled)
            IsEnabled = true;
        if (ServiceController.Get<ITimeController>() is DebugTimeController clock)
            clock.EditDay(clock.Offset.Days + days);
    }

    public void StartSync() { }

    public void StopSync() { }

    public void EditMinute(int minutes) =>
        ApplyClockOffset(new(Offset.Days, Offset.Hours, minutes, 0));

    public void EditHour(int hours) => ApplyClockOffset(new(Offset.Days, hours, Offset.Minutes, 0));

    public void EditDay(int days) => ApplyClockOffset(new(days, Offset.Hours, Offset.Minutes, 0));

    public void EditWeek(int weeks) =>
        ApplyClockOffset(new(weeks * 7, Offset.Hours, Offset.Minutes, 0));

    public void ResetToDefault() => Offset = TimeSpan.Zero;

    void ApplyClockOffset(TimeSpan offset)
    {
        var isStepBack = offset < Offset;
        Offset = offset;
        if (isStepBack)
            EventBus.FireClockTurnedBack();
        Safely.Raise(Changed);
    }
}
