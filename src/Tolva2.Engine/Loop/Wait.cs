using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>Something that goes on for a while and can be waited for.</summary>
public abstract class Awaitable
{
    public abstract bool IsOver { get; }

    /// <summary>Awaiting ends normally, however this ended.</summary>
    public Wait.Awaiter GetAwaiter() => Wait.For(this).GetAwaiter();
}

/// <summary>
/// One word for every wait: a routine yields it, an async method awaits it. An awaited wait answers false when it was
/// cut short; nothing is thrown, and the method decides whether it stops. A routine goes on.
/// </summary>
public readonly struct Wait
{
    enum WaitKind
    {
        NextFrame,
        EndOfFrame,
        Seconds,
        Condition,
        Awaitable,
        Steps,
    }

    readonly WaitKind _kind;
    readonly TimeSource _timeSource;
    readonly float _dueTime;
    readonly long _startFrame;
    readonly object? _subject;
    readonly EngineObject? _owner;
    readonly CancellationToken _token;

    Wait(
        WaitKind kind,
        object? subject = null,
        float due = 0,
        TimeSource timeSource = TimeSource.Game,
        EngineObject? owner = null,
        CancellationToken token = default
    )
    {
        _kind = kind;
        _subject = subject;
        _dueTime = due;
        _timeSource = timeSource;
        _owner = owner;
        _token = token;
        _startFrame = Clock.FrameNumber;
    }

    public static Wait NextFrame => new(WaitKind.NextFrame);

    /// <summary>Until everything of this frame has moved, before the destroyed are taken down and the frame is drawn.</summary>
    public static Wait EndOfFrame => new(WaitKind.EndOfFrame);

    /// <summary>At least until the next frame, also for 0 seconds.</summary>
    public static Wait Seconds(float seconds, TimeSource timeSource = TimeSource.Game) =>
        new(WaitKind.Seconds, due: Clock.GetTime(timeSource) + seconds, timeSource: timeSource);

    /// <summary>Until the condition holds; it is tested once a frame, from the next one on.</summary>
    public static Wait Until(Func<bool> condition) => new(WaitKind.Condition, condition);

    public static Wait For(Awaitable awaitable) => new(WaitKind.Awaitable, awaitable);

    /// <summary>In a routine: until these steps have run, as part of the same routine.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(WaitKind.Steps, steps);

    /// <summary>The same wait, cut short when the owner is destroyed.</summary>
    public Wait CancelIfDestroyed(EngineObject owner) =>
        new(_kind, _subject, _dueTime, _timeSource, owner, _token);

    /// <summary>The same wait, cut short by the token.</summary>
    public Wait WithCancellation(CancellationToken token) =>
        new(_kind, _subject, _dueTime, _timeSource, _owner, token);

    public Awaiter GetAwaiter() => new(PendingWait.Rent(this));

    internal IEnumerator<Wait>? NestedSteps =>
        _kind == WaitKind.Steps ? (IEnumerator<Wait>)_subject! : null;

    internal bool IsForEndOfFrame => _kind == WaitKind.EndOfFrame;

    internal bool IsCancelled => _owner is { IsDestroyed: true } || _token.IsCancellationRequested;

    internal bool IsOver => IsCancelled || IsConditionMet;

    bool IsConditionMet =>
        _kind switch
        {
            WaitKind.EndOfFrame => true,
            WaitKind.Seconds => Clock.FrameNumber > _startFrame
                && Clock.GetTime(_timeSource) >= _dueTime,
            WaitKind.Condition => Clock.FrameNumber > _startFrame && ((Func<bool>)_subject!)(),
            WaitKind.Awaitable => ((Awaitable)_subject!).IsOver,
            _ => Clock.FrameNumber > _startFrame,
        };

    public readonly struct Awaiter : ICriticalNotifyCompletion
    {
        readonly PendingWait _pending;

        internal Awaiter(PendingWait pending) => _pending = pending;

        public bool IsCompleted => _pending.Wait.IsCancelled;

        /// <summary>True when the wait ran its course, false when it was cut short.</summary>
        public bool GetResult() => _pending.TakeResultAndRecycle();

        public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

        public void UnsafeOnCompleted(Action continuation) => _pending.ResumeLater(continuation);
    }
}
