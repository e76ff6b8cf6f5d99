using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Base class for notifications in the HUD of a match, for example about a quest or a key.</summary>
public abstract class GameplayNotificationView(string? name = null) : Activable(name)
{
    const float HideSeconds = 0.2f;

    Coroutine? _showing;

    public event Action? Completed;

    public bool IsPlaying { get; private set; }

    /// <summary>Whether the notification remains visible when the others are hidden.</summary>
    public bool ShouldStayOnScreen { get; protected set; }

    public virtual void Play() => IsPlaying = true;

    public void Show() => Object.IsActive = true;

    public void Hide() => Object.IsActive = false;

    public override void Deactivate()
    {
        _showing?.Stop();
        OnComplete();
    }

    /// <summary>Shows the panel for the given time, then completes the notification. Another call restarts the time.</summary>
    protected void ShowPanelFor(float seconds, Element panel)
    {
        panel.PopIn();
        _showing?.Stop();
        _showing = StartRoutine(HidePanelAfter(seconds, panel));
    }

    /// <summary>Makes the picture of an object fly to the target. Called when the player has picked up the object.</summary>
    protected static void FlyPictureFromPlayer(Picture picture, Image target, Action onArrived)
    {
        var player = IGameModeController.Current!.MainPlayer!;
        var camera = ServiceController.Get<MainCameraController>().Camera;
        var from = UserInterface.CanvasToWorld(camera.WorldToCanvas(player.Position));
        FlyingPictures.SendBurst(picture, 1, from, target, _ =>
        {
            onArrived();
            Tweens.Kill(target, complete: true);
            target.PunchScale(0.3f, 0.35f).On(TimeSource.Unscaled);
        });
    }

    /// <summary>Marks the notification as finished and raises <see cref="Completed"/>.</summary>
    protected void OnComplete()
    {
        IsPlaying = false;
        Safely.Raise(Completed);
    }

    IEnumerator<Wait> HidePanelAfter(float seconds, Element panel)
    {
        yield return Wait.Seconds(seconds - HideSeconds);
        panel.ShrinkAndHide(HideSeconds);
        yield return Wait.Seconds(HideSeconds);
        OnComplete();
    }
}

/// <summary>Shows notifications during a match in a column, the newest at the top.</summary>
public sealed class GameplayNotificationController : Activable
{
    const float Spacing = 16;

    /// <summary>Maximum scale of the notifications in a wide window, where they look too small otherwise.</summary>
    const float MaxScale = 1.2f;

    readonly List<GameplayNotificationView> _views = [];
    readonly StackPanel _column;

    public GameplayNotificationController(
        UiKit kit,
        params ReadOnlySpan<GameplayNotificationView> views
    )
        : base("Notifications")
    {
        Add(_column = kit.Column().ScaleInWideWindow(MaxScale));
        _column.Spacing = Spacing;
        foreach (var view in views)
            AddNotification(view);
    }

    /// <summary>The leaderboard. Notifications appear beside it, above the headlines.</summary>
    public Element? Ranks { private get; set; }

    /// <summary>Registers a notification, so that <see cref="Enqueue"/> can show it in the column.</summary>
    public void AddNotification(GameplayNotificationView view) => AddNotification(view, _column);

    /// <summary>Registers a notification that does not join the column, but has a fixed distance from the top.</summary>
    public void AddNotificationAt(GameplayNotificationView view, float distanceFromTop) =>
        AddNotification(view.At(ElementLayout.Top, y: -distanceFromTop), this);

    /// <summary>Returns the registered notification of the given type, or null if there is none.</summary>
    public T? Find<T>()
        where T : GameplayNotificationView => _views.OfType<T>().FirstOrDefault();

    /// <summary>Shows a notification at once, above the others. Ignores a notification that is not registered here.</summary>
    public void Enqueue(GameplayNotificationView view)
    {
        if (!_views.Contains(view))
            return;
        view.Object.SiblingIndex = 0;
        view.Show();
        view.Play();
    }

    public override void Activate()
    {
        foreach (var view in _views)
            view.Activate();
    }

    public override void Deactivate()
    {
        foreach (var view in _views)
            view.Deactivate();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Ranks is { CanvasArea: var ranks })
            _column.AnchorToParent(
                ElementLayout.TopLeft,
                new(CanvasToLocal(new(ranks.Right + Spacing, 0)).X, 0)
            );
    }

    void AddNotification(GameplayNotificationView view, Element parent)
    {
        _views.Add(view);
        parent.Add(view);
        view.Completed += HideAllIfAllCompleted;
        view.Hide();
    }

    /// <summary>Hides all notifications together after the last one has finished, so that none moves while it is read.</summary>
    void HideAllIfAllCompleted()
    {
        if (_views.Exists(view => view is { IsPlaying: true, ShouldStayOnScreen: false }))
            return;
        foreach (var view in _views)
            if (!view.ShouldStayOnScreen)
                view.Hide();
    }
}
