namespace Tolva2.Engine;

/// <summary>Which time a wait or a tween follows.</summary>
public enum Pace
{
    /// <summary>Stands still while the game is held.</summary>
    Game,

    /// <summary>Goes on while the game is held.</summary>
    Unscaled,
}

/// <summary>All clocks of the game. They change at the start of a frame and stay as they are until the next.</summary>
public static class Clock
{
    const double LongestFrame = 0.1;
    const double TolerableError = 1;

    /// <summary>So short that nobody sees steps.</summary>
    public const float SmoothStep = 0.02f;

    static readonly HashSet<object> Holders = new(ReferenceEqualityComparer.Instance);

    static double _gameTime;
    static double _unscaledTime;
    static EvenFrames _frames = new();
    static double _overlooked;
    static float _frameDelta;
    static int _stepsLeft;
    static bool _inStep;
    static DateTime _utcStart = DateTime.UtcNow;

    /// <summary>Counts the frames; the first is 1.</summary>
    public static long Frame { get; private set; }

    /// <summary>Game time since the start, in seconds.</summary>
    public static float Time => (float)_gameTime;

    /// <summary>Game time of this frame; inside a physics step, the length of the step.</summary>
    public static float Delta => _inStep ? Step : _frameDelta;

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
    public static DateTime Earliest { get; set; }

    /// <summary>Length of a physics step in seconds. Each frame has one that is as long as itself, or several where that is long.</summary>
    public static float Step { get; private set; } = 1f / 60;

    public static float LongestStep { get; set; } = SmoothStep;

    public static bool IsHeld => Holders.Count > 0;

    public static float TimeOf(Pace pace) => pace == Pace.Game ? Time : UnscaledTime;

    public static float DeltaOf(Pace pace) => pace == Pace.Game ? Delta : UnscaledDelta;

    /// <summary>Stops game time until this owner lets it go. Asking twice is the same as once.</summary>
    public static void Hold(object owner) => Holders.Add(owner);

    public static void Release(object owner) => Holders.Remove(owner);

    /// <summary>Sets the machine's date and time, for runs that must repeat.</summary>
    public static void SetUtc(DateTime now) =>
        _utcStart = DateTime.SpecifyKind(now, DateTimeKind.Utc).AddSeconds(-RealTime);

    /// <summary>The player may set the machine's clock while the game runs.</summary>
    internal static void FollowMachine()
    {
        var now = DateTime.UtcNow;
        if (now >= Earliest && Math.Abs((now - UtcNow).TotalSeconds) > TolerableError)
            SetUtc(now);
    }

    /// <summary>Real time that passed while the game stood still: only the real clocks show it, from the next frame on.</summary>
    internal static void Overlook(double seconds) => _overlooked += seconds;

    internal static void BeginFrame(double elapsed)
    {
        Holders.RemoveWhere(static owner => owner is EngineObject { IsDestroyed: true });
        Frame++;
        RealDelta = elapsed + _overlooked;
        RealTime += RealDelta;
        _overlooked = 0;
        var counted = _frames.Count(Math.Min(elapsed, LongestFrame));
        UnscaledDelta = (float)counted;
        _unscaledTime += counted;
        _frameDelta = IsHeld ? 0 : (float)counted;
        if (IsHeld)
            return;
        _gameTime += counted;
        _stepsLeft = (int)MathF.Ceiling(_frameDelta / LongestStep);
        if (_stepsLeft > 0)
            Step = _frameDelta / _stepsLeft;
    }

    /// <summary>Whether another physics step is due; the clocks then show that step until the next question.</summary>
    internal static bool NextStep()
    {
        _inStep = !IsHeld && _stepsLeft-- > 0;
        return _inStep;
    }

    internal static void Reset()
    {
        Holders.Clear();
        Frame = 0;
        _gameTime = _unscaledTime = _overlooked = RealTime = 0;
        _frameDelta = UnscaledDelta = 0;
        _inStep = false;
        _utcStart = DateTime.UtcNow;
        _frames = new();
        Step = 1f / 60;
        LongestStep = SmoothStep;
    }
}
