using Tolva2.Calendar;
using Tolva2.Debugging;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>
/// Base class for events with a button on the home screen, which shows the remaining time and opens the event's screen.
/// </summary>
public abstract class HomeScreenEventController
    : IHomeScreenInterrupter,
        IEventController,
        IDebuggable,
        IDisposable
{
    readonly CachedService<EventsController> _calendar = new();
    readonly CachedService<EventsDebugController> _schedules = new();
    readonly CachedService<UIController> _ui = new();

    public DateTime EndDate => _calendar.Get().GetLastEventEndDate(Config);

    protected abstract EventConfig Config { get; }

    /// <summary>Whether the event's screen opens by itself on the home screen, for example because there is a reward.</summary>
    protected abstract bool ShouldOpenAutomatically { get; }

    /// <summary>Title of the event's section in the debug menu.</summary>
    protected abstract string Title { get; }

    protected EventsController Calendar => _calendar.Get();

    protected UIController Ui => _ui.Get();

    protected EventButtonView Button =>
        ServiceController.Get<EventButtonsGroupController>().GetEventButton(GetEventId());

    public EventId GetEventId() => Config.GetEventId();

    public virtual void OnServiceInitialize()
    {
        // Some tests run without a home screen.
        if (ServiceController.IsRegistered<EventButtonsGroupController>())
        {
            Ui.ScreenOpened += OnScreenOpened;
            Button.Click += Open;
        }
        ServiceController.Get<TolvaDebugger>().Add(this, Title);
    }

    public virtual void Dispose()
    {
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
        GC.SuppressFinalize(this);
    }

    public virtual bool TryStartEvent() => true;

    public abstract void OnEventStarted(int instanceId);

    public abstract void OnEventExpired(int instanceId);

    public abstract void DrawDebuggerMenu(FieldGroup group);

    public virtual bool CheckAndShow()
    {
        if (!ShouldOpenAutomatically)
            return false;
        Open();
        return true;
    }

    /// <summary>Opens the event's screen, if there is something to show.</summary>
    public abstract void Open();

    /// <summary>Updates the event's button on the home screen. Called whenever the home screen opens.</summary>
    protected abstract void Refresh();

    /// <summary>Updates the button, and hides it if the event was disabled while it was running.</summary>
    void OnScreenOpened(UIScreenView screen)
    {
        if (screen is not HomeScreenView)
            return;
        Refresh();
        if (!_schedules.Get().IsEnabledAndFtaReached(Config))
            Button.Disable();
    }
}
