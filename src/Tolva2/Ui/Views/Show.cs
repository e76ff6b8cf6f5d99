namespace Tolva2.Ui;

/// <summary>
/// What a view plays for its player: a chest that opens, coins that fly. Whatever it tells of is stored before anything
/// moves, so it is only a picture: a tap hurries it, closing the view ends it, and where it fails the player goes on.
/// </summary>
[NotReached(nameof(SceneBegins), Reason = "tests let scenes fail there")]
public sealed class Show
{
    /// <summary>A tap that was meant to hurry does not turn down what has just appeared.</summary>
    const float RestSeconds = 0.3f;

    readonly UIView _view;
    readonly Action? _release;

    /// <summary>Counts the shows, so that one that was ended does nothing more.</summary>
    int _turn;
    bool _isPlaying;
    float _restsUntil;

    /// <summary>Told before each wait, so that a test can let any scene fail.</summary>
    internal static event Action? SceneBegins;

    /// <param name="release">Leads on where the show fails.</param>
    public Show(UIView view, Action? release = null)
    {
        (_view, _release) = (view, release);
        view.Closing += End;
    }

    /// <summary>The player has seen enough of this one.</summary>
    public bool IsHurried { get; private set; }

    /// <summary>Begins, in place of what played before. Its scenes wait with <see cref="Pause"/> and <see cref="See"/>.</summary>
    public void Play(Func<Task> scenes) => Play(static () => { }, scenes);

    /// <param name="store">Keeps what the player earned, whatever becomes of the picture.</param>
    public void Play(Action store, Func<Task> scenes) => PlayToEnd(store, scenes).Forget("A show");

    /// <summary>The same for a caller who waits for the end, hears of a failure, and leads on by himself.</summary>
    public async Task Run(Func<Task> scenes)
    {
        var turn = ++_turn;
        (_isPlaying, IsHurried) = (true, false);
        try
        {
            await scenes();
        }
        finally
        {
            if (turn == _turn)
                (_isPlaying, _restsUntil) = (false, Clock.UnscaledTime + RestSeconds);
        }
    }

    /// <summary>For a tap: ends every wait at once. False when all was seen, so that the tap leads on.</summary>
    public bool Hurry()
    {
        IsHurried |= _isPlaying;
        return _isPlaying || Clock.UnscaledTime < _restsUntil;
    }

    public Task Pause(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        return Until(() => Clock.UnscaledTime >= end);
    }

    /// <summary>Waits for a movement; in a hurry it arrives at once.</summary>
    public async Task See(Tween movement)
    {
        await Until(() => movement.IsOver);
        movement.Kill(complete: true);
    }

    /// <summary>Waits for what others play; in a hurry it goes on by itself.</summary>
    public async Task See(Task scene)
    {
        await Until(() => scene.IsCompleted);
        if (scene.IsCompleted)
            await scene;
    }

    /// <summary>Waits for whatever else may be. What was ended meanwhile leaves its scenes here.</summary>
    public async Task Until(Func<bool> isOver)
    {
        SceneBegins?.Invoke();
        var turn = _turn;
        if (!await Wait.Until(() => IsHurried || turn != _turn || isOver()).WhileAlive(_view))
            End();
        if (turn != _turn)
            throw new OperationCanceledException();
    }

    async Task PlayToEnd(Action store, Func<Task> scenes)
    {
        var turn = _turn + 1;
        try
        {
            await Run(() =>
            {
                store();
                return scenes();
            });
        }
        catch (OperationCanceledException) when (turn != _turn) { }
        catch (Exception e)
        {
            Log.Error($"{_view.Name} cannot be shown to its end", e);
            if (turn == _turn && _release is not null)
                Safely.Run(_release, "What follows a show");
        }
    }

    void End()
    {
        _turn++;
        _isPlaying = false;
    }
}
