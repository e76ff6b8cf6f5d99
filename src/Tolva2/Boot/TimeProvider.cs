using System.Globalization;
using Tolva2.Cloud;
using Tolva2.Debugging;

namespace Tolva2.Boot;

/// <summary>Provides the clock of the game: the time from a server, or a clock that testers can change.</summary>
[UnusedInGame(nameof(Changed), Reason = "other code reads the time when it needs it")]
public sealed class TimeProvider : AbstractServiceProvider, IDebuggable
{
    const int DaysPerWeek = 7;

    /// <summary>Raised when the game switches to the other clock.</summary>
    public event Action? Changed;

    public ITimeController? Instance { get; private set; }

    /// <summary>Addresses of time servers. Empty by default.</summary>
    public List<string> Providers { get; init; } = [];

    public override Type BindingType => typeof(ITimeController);

    /// <summary>The clock that testers can change, even if the game does not use it now.</summary>
    DebugTimeController DebugClock => field ??= new();

    public override void OnServiceInitialize() =>
        ServiceController.Get<TolvaDebugger>().Add(this, "Time", order: -96);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ToggleField("Use Debug Date", DebugTimeController.IsEnabled, isOn =>
            DebugTimeController.IsEnabled = isOn
        );
        AddOffsetField("Minutes", DebugClock.EditMinute, () => DebugClock.Offset.Minutes);
        AddOffsetField("Hours", DebugClock.EditHour, () => DebugClock.Offset.Hours);
        AddOffsetField("Days", DebugClock.EditDay, () => DebugClock.Offset.Days);
        AddOffsetField("Week", DebugClock.EditWeek, () => DebugClock.Offset.Days / DaysPerWeek);
        group.ButtonField("Reset Debug Date", DebugClock.ResetToDefault);
        group.LabelField("", GetTimeText);

        void AddOffsetField(string unit, Action<int> setOffset, Func<int> getOffset) =>
            group.SpinnerField($"{unit} Shift", getOffset(), setOffset, getOffset);
    }

    public override IService Get()
    {
        if (
            Instance is not null
            && Instance is DebugTimeController == DebugTimeController.IsEnabled
        )
            return Instance;
        Instance = DebugTimeController.IsEnabled
            ? DebugClock
            : new NakamaTimeController { Providers = Providers };
        Safely.Raise(Changed);
        return Instance;
    }

    static string GetTimeText()
    {
        var clock = ServiceController.Get<ITimeController>();
        var now = clock.LocalNow.ToString(
            "yyyy-MM-dd HH:mm:ss - dddd",
            CultureInfo.InvariantCulture
        );
        return clock.IsSynced ? $"Synced: {now}" : $"Not Synced: {now}";
    }
}
