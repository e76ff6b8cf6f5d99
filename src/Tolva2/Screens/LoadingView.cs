using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>Covers the screen during slow work, such as loading, with one of several overlays.</summary>
public sealed class LoadingView : Element, IService
{
    /// <summary>The available overlays. Each value is an index in the list of overlays.</summary>
    public enum LoadingViewType
    {
        Default = 0,
        CloudTransition = 1,
        MaskedTransition = 2,
        ImageTransition = 3,
        JourneyCloudTransition = 4,
    }

    readonly LoadingViewBase[] _overlays;

    Action? _onCovered;
    Action? _onHidden;
    Func<bool>? _isFinished;
    LoadingViewBase? _active;
    Coroutine? _hideRoutine;
    bool _isTransitioning;

    public LoadingView(UiKit kit)
        : base("Loading")
    {
        FillParent();
        _overlays =
        [
            new DimOverlay(kit),
            new CloudsOverlay(),
            new WipeOverlay(),
            new ImageOverlay(),
            new CloudsOverlay(),
        ];
        foreach (var overlay in _overlays)
            Add(overlay);
    }

    /// <summary>
    /// Covers the screen until isFinished returns true or <see cref="Hide"/> is called. If the screen is already covered, this
    /// method only calls onCovered at once.
    /// </summary>
    public void Show(
        LoadingViewType type = LoadingViewType.Default,
        Action? onCovered = null,
        Func<bool>? isFinished = null,
        Action? onHidden = null,
        float? coverSeconds = null,
        float? uncoverSeconds = null
    )
    {
        if (_isTransitioning)
        {
            onCovered?.Invoke();
            return;
        }
        _isTransitioning = true;
        // If the last overlay is still disappearing, tell its caller now that it is hidden.
        ClearAndInvoke(ref _onHidden);
        _onCovered = onCovered;
        _onHidden = onHidden;
        _isFinished = isFinished;
        _active = _overlays[(int)type];
        _active.Show(() => OnCovered(uncoverSeconds), coverSeconds);
    }

    public Task ShowAsync(LoadingViewType type = LoadingViewType.Default)
    {
        var covered = new TaskCompletionSource();
        Show(type, covered.SetResult);
        return covered.Task;
    }

    public void Hide(Action? onHidden = null, float? seconds = null)
    {
        _onHidden += onHidden;
        UncoverScreen(seconds);
    }

    public Task HideAsync(Action? onHidden = null, float? seconds = null)
    {
        if (_active is null)
        {
            onHidden?.Invoke();
            return Task.CompletedTask;
        }
        var done = new TaskCompletionSource();
        Hide(
            () =>
            {
                onHidden?.Invoke();
                done.SetResult();
            },
            seconds
        );
        return done.Task;
    }

    public void SetCustomImage(Picture picture) =>
        ((ImageOverlay)_overlays[(int)LoadingViewType.ImageTransition]).SetImage(picture);

    void OnCovered(float? uncoverSeconds)
    {
        ClearAndInvoke(ref _onCovered);
        if (_isFinished is { } isFinished)
            _hideRoutine = StartRoutine(HideWhenFinished(isFinished, uncoverSeconds));
    }

    IEnumerator<Wait> HideWhenFinished(Func<bool> isFinished, float? uncoverSeconds)
    {
        while (!isFinished())
            yield return Wait.NextFrame;
        UncoverScreen(uncoverSeconds);
    }

    void UncoverScreen(float? uncoverSeconds)
    {
        _hideRoutine?.Stop();
        // If the overlay is hidden before it covers the screen, callers that wait for onCovered must still continue.
        ClearAndInvoke(ref _onCovered);
        _isTransitioning = false;
        if (_active is not { } overlay)
        {
            ClearAndInvoke(ref _onHidden);
            return;
        }
        overlay.Hide(() => OnOverlayHidden(overlay), uncoverSeconds);
    }

    void OnOverlayHidden(LoadingViewBase overlay)
    {
        if (_active != overlay)
            return;
        _active = null;
        ClearAndInvoke(ref _onHidden);
    }

    /// <summary>
    /// Clears the field before the call, because the callback may show another overlay and set the field again.
    /// </summary>
    static void ClearAndInvoke(ref Action? callback)
    {
        var call = callback;
        callback = null;
        call?.Invoke();
    }
}
