namespace Tolva2.Engine;

/// <summary>Which time a wait or a tween follows.</summary>
public enum TimeSource
{
    /// <summary>Stands still while the game is held.</summary>
    Game,

    /// <summary>Goes on while the game is held.</summary>
    Unscaled,
}

/// <summary>All clocks of the game. They change at the start of a frame and stay as they are until the next.</summary>
public static class Clock
{
    const double MaxFrameSeconds = 0.1;
    const double MaxDriftSeconds = 1;

    /// <summary>So short that nobody sees steps.</summary>
    public const float DefaultMaxPhysicsStepSeconds = 0.02f;

    static readonly HashSet<object> PauseOwners = new(ReferenceEqualityComparer.Instance);

    static double _gameTime;
    static double _unscaledTime;
    static FrameTimeSmoother _frameSmoother = new();
    static double _backgroundSeconds;
    static float _frameDelta;
    static int _stepsLeft;
    static bool _isInStep;
    static DateTime _utcStart = DateTime.UtcNow;

    /// <summary>Counts the frames; the first is 1.</summary>
    public static long FrameNumber { get; private set; }

    /// <summary>Game time since the start, in seconds.</summary>
    public static float Time => (float)_gameTime;

    /// <summary>Game time of this frame; inside a physics step, the length of the step.</summary>
    public static float Delta => _isInStep ? Step : _frameDelta;

    /// <summary>Time since the start that no hold stops; long hitches are cut short in it.</summary>
    public static float UnscaledTime => (float)_unscaledTime;

    public static float UnscaledDelta { get; private set; }

    /// <summary>Real time since the start, in seconds, hitches included.</summary>
    public static double RealTime { get; private set; }

    /// <summary>Real time of this frame.</summary>
    public static double RealDelta { get; private set; }

    /// <summary>The machine's date and time, which moves with the frames.</summary>
    public static DateTime UtcNow => _utcStart.AddSeconds(RealTime);

    /// <summary>A machine that shows an earlier date has lost its own, as with an empty battery. Then the game keeps the one it has.</summary>
    public static DateTime EarliestValidSystemDate { get; set; }

    /// <summary>Length of a physics step in seconds. Each frame has one that is as long as itself, or several where that is long.</summary>
    public static float Step { get; private set; } = 1f / 60;

    public static float MaxPhysicsStepSeconds { get; set; } = DefaultMaxPhysicsStepSeconds;

    public static bool IsPaused => PauseOwners.Count > 0;

    public static float GetTime(TimeSource timeSource) =>
        timeSource == TimeSource.Game ? Time : UnscaledTime;

    public static float GetDelta(TimeSource timeSource) =>
        timeSource == TimeSource.Game ? Delta : UnscaledDelta;

    /// <summary>Stops game time until this owner lets it go. Asking twice is the same as once.</summary>
    public static void PauseUntilReleased(object owner) => PauseOwners.Add(owner);

    public static void Release(object owner) => PauseOwners.Remove(owner);

    /// <summary>Sets the machine's date and time, for runs that must repeat.</summary>
    public static void SetUtc(DateTime now) =>
        _utcStart = DateTime.SpecifyKind(now, DateTimeKind.Utc).AddSeconds(-RealTime);

    /// <summary>The player may set the machine's clock while the game runs.</summary>
    internal static void SyncWithSystemClock()
    {
        var now = DateTime.UtcNow;
        if (
            now >= EarliestValidSystemDate
            && Math.Abs((now - UtcNow).TotalSeconds) > MaxDriftSeconds
        )
            SetUtc(now);
    }

    /// <summary>Real time that passed while the game stood still: only the real clocks show it, from the next frame on.</summary>
    internal static void AddBackgroundTime(double seconds) => _backgroundSeconds += seconds;

    internal static void BeginFrame(double elapsedSeconds)
    {
        PauseOwners.RemoveWhere(static owner => owner is EngineObject { IsDestroyed: true });
        FrameNumber++;
        RealDelta = elapsedSeconds + _backgroundSeconds;
        RealTime += RealDelta;
        _backgroundSeconds = 0;
        var counted = _frameSmoother.Count(Math.Min(elapsedSeconds, MaxFrameSeconds));
        UnscaledDelta = (float)counted;
        _unscaledTime += counted;
        _frameDelta = IsPaused ? 0 : (float)counted;
        if (IsPaused)
            return;
        _gameTime += counted;
        _stepsLeft = (int)MathF.Ceiling(_frameDelta / MaxPhysicsStepSeconds);
        if (_stepsLeft > 0)
            Step = _frameDelta / _stepsLeft;
    }

    /// <summary>Whether another physics step is due; the clocks then show that step until the next question.</summary>
    internal static bool TryBeginPhysicsStep()
    {
        _isInStep = !IsPaused && _stepsLeft-- > 0;
        return _isInStep;
    }

    internal static void Reset()
    {
        PauseOwners.Clear();
        FrameNumber = 0;
        _gameTime = _unscaledTime = _backgroundSeconds = RealTime = 0;
        _frameDelta = UnscaledDelta = 0;
        _isInStep = false;
        _utcStart = DateTime.UtcNow;
        _frameSmoother = new();
        Step = 1f / 60;
        MaxPhysicsStepSeconds = DefaultMaxPhysicsStepSeconds;
    }
}
