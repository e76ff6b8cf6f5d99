using Tolva2.Calendar;
using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Reminders;

/// <summary>
/// Reminds the player of the game while it is in the background, if they have agreed to that. The game asks them only once.
/// Reminders that are due while the player is in the game are not shown.
/// </summary>
public sealed class LocalNotificationManager : IHomeScreenInterrupter, IDebuggable, IDisposable
{
    const string PermissionKey = "Local_Notification_Authorization";
    const int FirstId = 200;

    readonly CachedService<EventsController> _calendar = new();
    List<Reminder> _plannedReminders = [];
    int _testIndex;
    int _testDelayMinutes = 5;

    /// <summary>Whether a tester wants a reminder, but has not yet answered whether reminders are allowed.</summary>
    bool _isTestPending;

    public IReadOnlyList<Reminder> PlannedReminders => _plannedReminders;

    /// <summary>Whether the player wants reminders: 1 for yes, -1 for no, and 0 if they have not answered yet.</summary>
    static int PermissionState
    {
        get => TolvaStorage.GetInt(PermissionKey);
        set => TolvaStorage.SetInt(PermissionKey, value);
    }

    static bool IsPlayerInWorldLeague =>
        ServiceController.Get<JourneyController>().DataModel.IsInWorldLeague;

    static Feature<LocalNotificationConfig> Feature =>
        FeatureManager.Configuration.LocalNotification;

    public void OnServiceInitialize()
    {
        App.BackgroundTick += SendDueReminder;
        _calendar.Get().Changed += PlanReminders;
        Localization.Changed += PlanReminders;
        ServiceController.Get<TolvaDebugger>().Add(this, "Local Notifications", order: 1);
        PlanReminders();
    }

    public void Dispose()
    {
        App.BackgroundTick -= SendDueReminder;
        _calendar.TryGet()?.Changed -= PlanReminders;
        Localization.Changed -= PlanReminders;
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

    /// <summary>
    /// Called on the home screen. Asks whether the player wants reminders, unless they have answered before. Returns whether it
    /// asks.
    /// </summary>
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

    /// <summary>
    /// Replaces all planned reminders. Called when the game starts, when events start or end, and when the language changes.
    /// </summary>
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
    /// Called with the current time about once per second while the game is in the background. If several reminders are due, for
    /// example after the computer slept, only the last one is shown. Clock.UtcNow stands still meanwhile, at the time when the
    /// player left.
    /// </summary>
    void SendDueReminder(DateTime utcNow)
    {
        var due = _plannedReminders.FindAll(reminder => reminder.DueUtc <= utcNow);
        if (due.MaxBy(static reminder => reminder.DueUtc) is { } last && last.DueUtc > Clock.UtcNow)
            DesktopNotifications.Send?.Invoke(last);
        _plannedReminders.RemoveAll(due.Contains);
    }

    /// <summary>Returns a reminder with the configured texts or, if the journey is enabled, a text about its league.</summary>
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

    /// <summary>Returns the translation, or the text itself if the configuration contains plain text instead of a key.</summary>
    static string Translate(string keyOrText) => LocalizationManager.Find(keyOrText) ?? keyOrText;
}
