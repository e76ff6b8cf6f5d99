namespace Tolva2.Ui;

/// <summary>
/// Plays an animation of a view, such as coins that fly to the header. The player can skip it with a click, and closing the view
/// cancels it. What the player wins must therefore be saved before the animation starts.
/// </summary>
[UnusedInGame(nameof(WaitStarting), Reason = "only tests use it")]
public sealed class Show
{
    /// <summary>Seconds after the animations in which a click still counts as skipping them, as it may just be late.</summary>
    const float IgnoreTapSeconds = 0.3f;

    readonly UIView _view;
    readonly Action? _onFailure;

    /// <summary>Rises when animations start or are cancelled. Older animations notice the change, and stop.</summary>
    int _turn;
    bool _isPlaying;
    float _ignoresTapsUntil;
    float _skipTime = float.NegativeInfinity;

    /// <summary>Raised before each wait. Tests throw an exception in it to make an animation fail.</summary>
    internal static event Action? WaitStarting;

    /// <summary>Prepares animations for the given view. Closing the view cancels them.</summary>
    /// <param name="onFailure">Called when the animations fail with an exception, so that the player can still continue.</param>
    public Show(UIView view, Action? onFailure = null)
    {
        (_view, _onFailure) = (view, onFailure);
        view.Closing += CancelPlayback;
    }

    /// <summary>Whether the player has skipped the current animations.</summary>
    public bool IsSkipped { get; private set; }

    /// <summary>Whether the player has skipped animations so recently that another click may be part of a double click.</summary>
    public bool WasJustSkipped => Clock.UnscaledTime < _skipTime + IgnoreTapSeconds;

    /// <summary>
    /// Starts the animations and cancels earlier ones. They must wait only with the methods of this class, such as
    /// <see cref="Pause"/>, so that the player can skip them.
    /// </summary>
    public void Play(Func<Task> animations) => Play(static () => { }, animations);

    /// <summary>Saves what the player has won, then starts the animations and cancels earlier ones.</summary>
    /// <param name="saveResult">Saves what the player has won. Runs first, so that nothing is lost if an animation fails.</param>
    public void Play(Action saveResult, Func<Task> animations) =>
        PlaySafely(saveResult, animations).Forget($"Playing the animations of {_view.Name}");

    /// <summary>Like Play, but the caller can await the end of the animations, and must handle their exceptions.</summary>
    public async Task PlayAndWait(Func<Task> animations)
    {
        var turn = ++_turn;
        (_isPlaying, IsSkipped) = (true, false);
        try
        {
            await animations();
        }
        finally
        {
            if (turn == _turn)
                (_isPlaying, _ignoresTapsUntil) = (false, Clock.UnscaledTime + IgnoreTapSeconds);
        }
    }

    /// <summary>
    /// Call this on a click. It ends all waits of the running animations. If it returns false, there was nothing to skip, and the
    /// click can do something else.
    /// </summary>
    public bool TrySkip()
    {
        if (_isPlaying)
            (IsSkipped, _skipTime) = (true, Clock.UnscaledTime);
        return _isPlaying || Clock.UnscaledTime < _ignoresTapsUntil;
    }

    /// <summary>Plays the animations that follow at their normal pace again, until the player's next click.</summary>
    public void EndSkip() => IsSkipped = false;

    public Task Pause(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        return WaitUntil(() => Clock.UnscaledTime >= end);
    }

    /// <summary>Waits until the tween ends. If the player skips the animations, the tween jumps to its end.</summary>
    public async Task WaitFor(Tween tween)
    {
        await WaitUntil(() => tween.IsOver);
        tween.Kill(complete: true);
    }

    /// <summary>Waits until the task ends. If the player skips the animations, the task continues by itself.</summary>
    public async Task WaitFor(Task task)
    {
        await WaitUntil(() => task.IsCompleted);
        if (task.IsCompleted)
            await task;
    }

    /// <summary>
    /// Waits until the condition is true or the player skips the animations. Throws an <see cref="OperationCanceledException"/>
    /// if the animations were cancelled.
    /// </summary>
    public async Task WaitUntil(Func<bool> condition)
    {
        WaitStarting?.Invoke();
        var turn = _turn;
        if (
            !await Wait.Until(() => IsSkipped || turn != _turn || condition())
                .CancelIfDestroyed(_view)
        )
            CancelPlayback();
        if (turn != _turn)
            throw new OperationCanceledException();
    }

    async Task PlaySafely(Action saveResult, Func<Task> animations)
    {
        var turn = _turn + 1;
        try
        {
            await PlayAndWait(() =>
            {
                saveResult();
                return animations();
            });
        }
        catch (OperationCanceledException) when (turn != _turn) { }
        catch (Exception e)
        {
            Log.Error(
                $"The animations of {_view.Name} failed, and the rest of them cannot be shown",
                e
            );
            if (turn == _turn && _onFailure is not null)
                Safely.Run(_onFailure, $"Continuing {_view.Name} after its failed animations");
        }
    }

    void CancelPlayback()
    {
        _turn++;
        _isPlaying = false;
    }
}
