using Tolva2.Calendar;
using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Reminders;

/// <summary>
/// Reminds the player of the game while it waits in the background, if the player wants that. There is one question, and its answer
/// holds. What is due while somebody plays is left out.
/// </summary>
public sealed class LocalNotificationManager : IHomeScreenInterrupter, IDebuggable, IDisposable
{
    const string PermissionKey = "Local_Notification_Authorization";
    const int FirstId = 200;

    readonly CachedService<EventsController> _calendar = new();
    List<Reminder> _plannedReminders = [];
    int _testIndex;
    int _testDelayMinutes = 5;

    /// <summary>A tester wants a reminder as soon as that is allowed.</summary>
    bool _isTestPending;

    /// <summary>What is still to come, with its time.</summary>
    public IReadOnlyList<Reminder> PlannedReminders => _plannedReminders;

    /// <summary>0 before the question was answered, then 1 for yes and -1 for no.</summary>
    static int PermissionState
    {
        get => TolvaStorage.GetInt(PermissionKey);
        set => TolvaStorage.SetInt(PermissionKey, value);
    }

    static bool IsPlayerInWorldLeague =>
        ServiceController.TryGet<JourneyController>() is { DataModel.IsInWorldLeague: true };

    static Feature<LocalNotificationConfig> Feature =>
        FeatureManager.Configuration.LocalNotification;

    public void OnServiceInitialize()
    {
        App.BackgroundTick += SendDueReminder;
        _calendar.Get().Changed += PlanReminders;
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Local Notifications", order: 1);
        PlanReminders();
    }

    public void Dispose()
    {
        App.BackgroundTick -= SendDueReminder;
        _calendar.TryGet()?.Changed -= PlanReminders;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.LabelField("Notifications Authorization", () => $"{PermissionState == 1}");
        group.SpinnerField(
            "Index",
            _testIndex,
            index => _testIndex = Math.Clamp(index, 0, Feature.Config.Titles.Length - 1),
            () => _testIndex
        );
        group.SpinnerField("Delay In Minutes", _testDelayMinutes, minutes =>
            _testDelayMinutes = minutes
        );
        group.ButtonField("Schedule Notification", PlanTestReminder);
    }

    /// <summary>Asks whether the player wants reminders, once, where the desktop can show them.</summary>
    public bool CheckAndShow()
    {
        if (!Feature.IsEnabled || PermissionState != 0 || DesktopNotifications.Send is null)
            return false;
        ServiceController.Get<UIController>().OpenPopup<RemindersPopupView>();
        TrackingHelper.TrackShow("notification_perm_request");
        return true;
    }

    internal void SetPermission(bool isAllowed)
    {
        PermissionState = isAllowed ? 1 : -1;
        TrackingHelper.TrackCustom(
            isAllowed ? "notification_perm_accepted" : "notification_perm_denied"
        );
        if (_isTestPending)
            PlanTestReminder();
        else
            PlanReminders();
    }

    /// <summary>Forgets what was planned, and plans anew by what is true now.</summary>
    void PlanReminders()
    {
        _plannedReminders = [];
        if (PermissionState != 1 || !Feature.IsEnabled)
            return;
        if (!JourneyController.IsEnabled || IsPlayerInWorldLeague)
            for (var i = 0; i < Feature.Config.Titles.Length; i++)
                _plannedReminders.Add(MakeReminder(i, Feature.Config.DelaysInMinutes[i]));
        if (FeatureManager.Configuration.EventLocalNotification.IsEnabled)
            _plannedReminders.AddRange(EventReminders.PlanNext());
    }

    void PlanTestReminder()
    {
        _plannedReminders = [];
        _isTestPending = CheckAndShow();
        if (PermissionState != 1)
            return;
        var minutes =
            _testDelayMinutes == 0 ? Feature.Config.DelaysInMinutes[_testIndex] : _testDelayMinutes;
        _plannedReminders.Add(MakeReminder(_testIndex, minutes));
    }

    /// <summary>
    /// The game's own clock still shows when the player left. Of all that came due while the machine slept, the last is enough.
    /// </summary>
    void SendDueReminder(DateTime utcNow)
    {
        var due = _plannedReminders.FindAll(reminder => reminder.DueUtc <= utcNow);
        if (due.MaxBy(static reminder => reminder.DueUtc) is { } last && last.DueUtc > Clock.UtcNow)
            DesktopNotifications.Send?.Invoke(last);
        _plannedReminders.RemoveAll(due.Contains);
    }

    /// <summary>On the journey nobody has shields, and only the league has attackers.</summary>
    static Reminder MakeReminder(int textIndex, int delayMinutes)
    {
        var (title, body) = JourneyController.IsEnabled
            ? ("LeagueIntro", "LeagueReminder")
            : (Feature.Config.Titles[textIndex], Feature.Config.Bodies[textIndex]);
        return new(
            FirstId + textIndex,
            Clock.UtcNow.AddMinutes(delayMinutes),
            Translate(title),
            Translate(body)
        );
    }

    /// <summary>What a configuration says in plain words stays as it is.</summary>
    static string Translate(string keyOrText) => LocalizationManager.Find(keyOrText) ?? keyOrText;
}
