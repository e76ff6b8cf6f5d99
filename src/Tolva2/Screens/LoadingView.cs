using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Covers everything while something slow happens, with one overlay at a time.</summary>
public sealed class LoadingView : Element, IService
{
    /// <summary>The ways to cover the screen; their numbers are the places in the list of overlays.</summary>
    public enum LoadingViewType
    {
        Default = 0,
        CloudTransition = 1,
        MaskedTransition = 2,
        ImageTransition = 3,
        JourneyCloudTransition = 4,
    }

    readonly List<LoadingViewBase> _overlays = [];

    Action? _covered;
    Action? _gone;
    Func<bool>? _isFinished;
    LoadingViewBase? _active;
    Routine? _waiting;
    bool _isTransitioning;

    public static LoadingView Make(Kit kit, SceneObject parent)
    {
        var view = New<LoadingView>("Loading", parent);
        view.FillParent();
        view.AddOverlay(new DimOverlay(), kit);
        view.AddOverlay(new CloudsOverlay(), kit);
        view.AddOverlay(new WipeOverlay(), kit);
        view.AddOverlay(new ImageOverlay(), kit);
        view.AddOverlay(new CloudsOverlay(), kit);
        return view;
    }

    /// <summary>
    /// Covers the screen. It stays covered until the condition holds or somebody hides it. Whoever asks while it is covered
    /// already goes on at once.
    /// </summary>
    public void Show(
        LoadingViewType type = LoadingViewType.Default,
        Action? covered = null,
        Func<bool>? isFinished = null,
        Action? gone = null,
        float? inSeconds = null,
        float? outSeconds = null
    )
    {
        if (_isTransitioning)
        {
            covered?.Invoke();
            return;
        }
        _isTransitioning = true;
        // An overlay that is still on its way out need not be waited for any longer.
        Run(ref _gone);
        (_covered, _gone, _isFinished) = (covered, gone, isFinished);
        _active = _overlays[(int)type];
        _active.Show(() => OnCovered(outSeconds), inSeconds);
    }

    public Task ShowAsync(LoadingViewType type = LoadingViewType.Default)
    {
        var covered = new TaskCompletionSource();
        Show(type, covered.SetResult);
        return covered.Task;
    }

    public void Hide(Action? gone = null, float? seconds = null)
    {
        _gone += gone;
        Uncover(seconds);
    }

    public Task HideAsync(Action? gone = null, float? seconds = null)
    {
        if (_active is null)
        {
            gone?.Invoke();
            return Task.CompletedTask;
        }
        var done = new TaskCompletionSource();
        Hide(
            () =>
            {
                gone?.Invoke();
                done.SetResult();
            },
            seconds
        );
        return done.Task;
    }

    public void SetCustomImage(Picture picture) =>
        ((ImageOverlay)_overlays[(int)LoadingViewType.ImageTransition]).SetImage(picture);

    void AddOverlay(LoadingViewBase overlay, Kit kit)
    {
        new SceneObject(overlay.GetType().Name, Object).Add(overlay);
        overlay.Build(kit);
        _overlays.Add(overlay);
    }

    void OnCovered(float? outSeconds)
    {
        Run(ref _covered);
        if (_isFinished is { } isFinished)
            _waiting = StartRoutine(HideOnce(isFinished, outSeconds));
    }

    IEnumerator<Wait> HideOnce(Func<bool> isFinished, float? seconds)
    {
        while (!isFinished())
            yield return Wait.NextFrame;
        Uncover(seconds);
    }

    void Uncover(float? seconds)
    {
        _waiting?.Stop();
        // Whoever waits for a cover that is taken away half-way would wait for ever.
        Run(ref _covered);
        _isTransitioning = false;
        if (_active is not { } overlay)
        {
            Run(ref _gone);
            return;
        }
        overlay.Hide(() => OnGone(overlay), seconds);
    }

    void OnGone(LoadingViewBase overlay)
    {
        if (_active != overlay)
            return;
        _active = null;
        Run(ref _gone);
    }

    /// <summary>Forgets the call before it is made, so that it may show the next overlay.</summary>
    static void Run(ref Action? callback)
    {
        var call = callback;
        callback = null;
        call?.Invoke();
    }
}
