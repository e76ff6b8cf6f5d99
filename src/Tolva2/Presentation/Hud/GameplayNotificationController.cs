using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>A banner that tells of something beside the match.</summary>
public abstract class GameplayNotificationView : Activable
{
    const float HideSeconds = 0.2f;

    Coroutine? _showing;

    public event Action? Completed;

    public bool IsPlaying { get; private set; }

    /// <summary>It stays when other banners go.</summary>
    public bool ShouldStayOnScreen { get; protected set; }

    public virtual void Play() => IsPlaying = true;

    public void Show() => Object.IsActive = true;

    public void Hide() => Object.IsActive = false;

    public override void Deactivate()
    {
        _showing?.Stop();
        OnComplete();
    }

    /// <summary>The banner comes, stays so long, and leaves; called again, it stays anew.</summary>
    protected void ShowPanelFor(float seconds, Element panel)
    {
        panel.PopIn();
        _showing?.Stop();
        _showing = StartRoutine(HidePanelAfter(seconds, panel));
    }

    /// <summary>Something that the player has just taken flies up to where it is counted.</summary>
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

    /// <summary>Called by the banner when it has told everything.</summary>
    protected virtual void OnComplete()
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

/// <summary>Shows the banners of a match below each other, the newest first.</summary>
public sealed class GameplayNotificationController : Activable
{
    const float Spacing = 16;

    /// <summary>So large, the task of a quest is as wide as the ranks above it.</summary>
    const float MaxScale = 1.2f;

    readonly List<GameplayNotificationView> _views = [];
    StackPanel _column = null!;

    /// <summary>In a wide window the banners stand below these, and leave the way of the player free.</summary>
    public Element? Ranks { private get; set; }

    public static GameplayNotificationController Make(
        UiKit kit,
        params ReadOnlySpan<GameplayNotificationView> views
    )
    {
        var controller = New<GameplayNotificationController>("Notifications");
        controller.Add(controller._column = kit.Column().ScaleInWideWindow(MaxScale));
        controller._column.Spacing = Spacing;
        controller._column.AnchorToParent(new(0.5f, 1));
        foreach (var view in views)
            controller.AddNotification(view);
        return controller;
    }

    /// <summary>Another banner can be played from now on.</summary>
    public void AddNotification(GameplayNotificationView view) => AddNotification(view, _column);

    /// <summary>This one has a place of its own, so far below the others that a headline has room in between.</summary>
    public void AddNotificationAt(GameplayNotificationView view, float distanceFromTop) =>
        AddNotification(view.At(ElementLayout.Top, y: -distanceFromTop), this);

    /// <summary>The banner of this kind, or nothing.</summary>
    public T? Find<T>()
        where T : GameplayNotificationView => _views.OfType<T>().FirstOrDefault();

    /// <summary>Plays a banner above the others. One that is not of this screen is ignored.</summary>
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
        if (Ranks is null || FullWidthElement.WindowWidth <= Camera.CanvasSize.Y)
        {
            _column.AnchorToParent(ElementLayout.Top);
            return;
        }
        var ranks = Ranks.CanvasArea;
        _column.AnchorToParent(
            ElementLayout.TopLeft,
            CanvasToLocal(new(ranks.X, ranks.Y - Spacing))
        );
    }

    void AddNotification(GameplayNotificationView view, Element parent)
    {
        _views.Add(view);
        parent.Add(view);
        view.Completed += HideAllIfAllCompleted;
        view.Hide();
    }

    /// <summary>Banners leave together, so that none of them jumps while it is read.</summary>
    void HideAllIfAllCompleted()
    {
        if (_views.Exists(view => view is { IsPlaying: true, ShouldStayOnScreen: false }))
            return;
        foreach (var view in _views)
            if (!view.ShouldStayOnScreen)
                view.Hide();
    }
}
