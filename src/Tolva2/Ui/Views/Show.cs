namespace Tolva2.Ui;

/// <summary>
/// What a view plays for its player: a chest that opens, coins that fly. Whatever it tells of is stored before anything
/// moves, so it is only a picture: a tap hurries it, closing the view ends it, and where it fails the player goes on.
/// </summary>
[UnusedInGame(nameof(WaitStarting), Reason = "tests let scenes fail there")]
public sealed class Show
{
    /// <summary>A tap that was meant to hurry does not turn down what has just appeared.</summary>
    const float IgnoreTapSeconds = 0.3f;

    readonly UIView _view;
    readonly Action? _onFailure;

    /// <summary>Counts the shows, so that one that was ended does nothing more.</summary>
    int _turn;
    bool _isPlaying;
    float _ignoresTapsUntil;

    /// <summary>Told before each wait, so that a test can let any scene fail.</summary>
    internal static event Action? WaitStarting;

    /// <param name="onFailure">Leads on where the show fails.</param>
    public Show(UIView view, Action? onFailure = null)
    {
        (_view, _onFailure) = (view, onFailure);
        view.Closing += CancelPlayback;
    }

    /// <summary>The player has seen enough of this one.</summary>
    public bool IsSkipped { get; private set; }

    /// <summary>Begins, in place of what played before. Its scenes wait with <see cref="Pause"/> and <see cref="See"/>.</summary>
    public void Play(Func<Task> animations) => Play(static () => { }, animations);

    /// <param name="saveResult">Keeps what the player earned, whatever becomes of the picture.</param>
    public void Play(Action saveResult, Func<Task> animations) =>
        PlaySafely(saveResult, animations).Forget("A show");

    /// <summary>The same for a caller who waits for the end, hears of a failure, and leads on by himself.</summary>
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

    /// <summary>For a tap: ends every wait at once. False when all was seen, so that the tap leads on.</summary>
    public bool TrySkip()
    {
        IsSkipped |= _isPlaying;
        return _isPlaying || Clock.UnscaledTime < _ignoresTapsUntil;
    }

    public Task Pause(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        return WaitUntil(() => Clock.UnscaledTime >= end);
    }

    /// <summary>Waits for a movement; in a hurry it arrives at once.</summary>
    public async Task WaitFor(Tween tween)
    {
        await WaitUntil(() => tween.IsOver);
        tween.Kill(complete: true);
    }

    /// <summary>Waits for what others play; in a hurry it goes on by itself.</summary>
    public async Task WaitFor(Task task)
    {
        await WaitUntil(() => task.IsCompleted);
        if (task.IsCompleted)
            await task;
    }

    /// <summary>Waits for whatever else may be. What was ended meanwhile leaves its scenes here.</summary>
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
            Log.Error($"{_view.Name} cannot be shown to its end", e);
            if (turn == _turn && _onFailure is not null)
                Safely.Run(_onFailure, "What follows a show");
        }
    }

    void CancelPlayback()
    {
        _turn++;
        _isPlaying = false;
    }
}
