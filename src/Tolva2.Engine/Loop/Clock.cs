namespace Tolva2.Engine;

/// <summary>The clock that a wait or a tween follows.</summary>
public enum TimeSource
{
    /// <summary>Game time, which stops while the game is paused.</summary>
    Game,

    /// <summary>Time that continues while the game is paused.</summary>
    Unscaled,
}

/// <summary>All clocks of the game. They advance at the start of a frame and do not change during the frame.</summary>
public static class Clock
{
    const double MaxFrameSeconds = 0.1;
    const double MaxDriftSeconds = 1;

    /// <summary>Default for <see cref="MaxPhysicsStepSeconds"/>, short enough for movement to look smooth.</summary>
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

    /// <summary>Number of the current frame. The first frame is 1.</summary>
    public static long FrameNumber { get; private set; }

    /// <summary>Seconds of game time since the start. Game time stops while the game is paused.</summary>
    public static float Time => (float)_gameTime;

    /// <summary>Seconds of game time since the last frame, or the length of the step during a physics step.</summary>
    public static float Delta => _isInStep ? Step : _frameDelta;

    /// <summary>Seconds since the start, including pauses. A very long frame counts as 0.1 seconds.</summary>
    public static float UnscaledTime => (float)_unscaledTime;

    public static float UnscaledDelta { get; private set; }

    /// <summary>Real time since the start in seconds, including pauses and the full length of long frames.</summary>
    public static double RealTime { get; private set; }

    /// <summary>Real time since the last frame, in seconds.</summary>
    public static double RealDelta { get; private set; }

    /// <summary>Current date and time in UTC. Like all clocks here, this does not change during a frame.</summary>
    public static DateTime UtcNow => _utcStart.AddSeconds(RealTime);

    /// <summary>If the computer shows an earlier date than this, its clock is wrong, and the game keeps its own date.</summary>
    public static DateTime EarliestValidSystemDate { get; set; }

    /// <summary>
    /// Length of a physics step in seconds. A frame has one step, or several equal ones if it is longer than
    /// <see cref="MaxPhysicsStepSeconds"/>.
    /// </summary>
    public static float Step { get; private set; } = 1f / 60;

    public static float MaxPhysicsStepSeconds { get; set; } = DefaultMaxPhysicsStepSeconds;

    public static bool IsPaused => PauseOwners.Count > 0;

    public static float GetTime(TimeSource timeSource) =>
        timeSource == TimeSource.Game ? Time : UnscaledTime;

    public static float GetDelta(TimeSource timeSource) =>
        timeSource == TimeSource.Game ? Delta : UnscaledDelta;

    /// <summary>
    /// Stops game time until <see cref="ReleasePause"/> is called with the same owner, or the owner is destroyed. Further calls
    /// with the same owner have no effect. If there are several owners, all must release it.
    /// </summary>
    public static void PauseUntilReleased(object owner) => PauseOwners.Add(owner);

    public static void ReleasePause(object owner) => PauseOwners.Remove(owner);

    /// <summary>Sets the date and time of the game, but not of the computer.</summary>
    public static void SetUtc(DateTime now) =>
        _utcStart = DateTime.SpecifyKind(now, DateTimeKind.Utc).AddSeconds(-RealTime);

    /// <summary>Adopts the computer's date and time if it differs by over a second: the player may have changed it.</summary>
    internal static void SyncWithSystemClock()
    {
        var now = DateTime.UtcNow;
        if (
            now >= EarliestValidSystemDate
            && Math.Abs((now - UtcNow).TotalSeconds) > MaxDriftSeconds
        )
            SetUtc(now);
    }

    /// <summary>
    /// Adds time that has passed while the window was in the background. Only the real time and <see cref="UtcNow"/> advance by
    /// it, in the next frame.
    /// </summary>
    internal static void AddBackgroundTime(double seconds) => _backgroundSeconds += seconds;

    internal static void BeginFrame(double elapsedSeconds)
    {
        PauseOwners.RemoveWhere(static owner => owner is EngineObject { IsDestroyed: true });
        FrameNumber++;
        RealDelta = elapsedSeconds + _backgroundSeconds;
        RealTime += RealDelta;
        _backgroundSeconds = 0;
        var counted = _frameSmoother.SmoothFrameTime(Math.Min(elapsedSeconds, MaxFrameSeconds));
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

    /// <summary>Begins the next physics step of this frame, or returns false if there is none left.</summary>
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
