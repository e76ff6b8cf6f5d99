using Tolva2.Calendar;
using Tolva2.Debugging;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.Events;

/// <summary>An event of the calendar with a button at home, which says how long it still runs and leads to its screen.</summary>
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

    /// <summary>Something waits that is shown at home without being asked for.</summary>
    protected abstract bool ShouldOpenAutomatically { get; }

    /// <summary>Of the page for testers.</summary>
    protected abstract string Title { get; }

    protected EventsController Calendar => _calendar.Get();

    protected UIController Ui => _ui.Get();

    protected EventButtonView Button =>
        ServiceController.Get<EventButtonsGroupController>().GetEventButton(GetEventId());

    public EventId GetEventId() => Config.GetEventId();

    public virtual void OnServiceInitialize()
    {
        // Some trials have no home screen.
        if (ServiceController.IsRegistered<EventButtonsGroupController>())
        {
            Ui.ScreenOpened += OnScreenOpened;
            Button.Click += Open;
        }
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, Title);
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

    public bool CheckAndShow()
    {
        if (!ShouldOpenAutomatically)
            return false;
        Open();
        return true;
    }

    /// <summary>Opens its screen, if there is something to see.</summary>
    public abstract void Open();

    /// <summary>The player is at home: the button shows what is true now.</summary>
    protected abstract void Refresh();

    /// <summary>What was switched off may still have something stored from before.</summary>
    void OnScreenOpened(UIScreenView screen)
    {
        if (screen is not HomeScreenView)
            return;
        Refresh();
        if (!_schedules.Get().IsEnabledAndFtaReached(Config))
            Button.Disable();
    }
}
