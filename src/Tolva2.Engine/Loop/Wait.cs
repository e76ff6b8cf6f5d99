using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>Base class for operations that can be awaited, such as tweens and coroutines.</summary>
public abstract class Awaitable
{
    public abstract bool IsOver { get; }

    /// <summary>Makes <c>await</c> continue once the operation is over, whether it was completed or stopped.</summary>
    public Wait.Awaiter GetAwaiter() => Wait.For(this).GetAwaiter();
}

/// <summary>
/// Something to wait for: a coroutine yields it, and an async method awaits it. If the wait is cancelled, <c>await</c> returns
/// false instead of throwing an exception, and the method must decide whether to continue. A coroutine always continues.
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

    /// <summary>
    /// Waits until everything in this frame is updated, just before destroyed objects are removed and the frame is drawn.
    /// </summary>
    public static Wait EndOfFrame => new(WaitKind.EndOfFrame);

    /// <summary>Waits for this long, but always until the next frame at least.</summary>
    public static Wait Seconds(float seconds, TimeSource timeSource = TimeSource.Game) =>
        new(WaitKind.Seconds, due: Clock.GetTime(timeSource) + seconds, timeSource: timeSource);

    /// <summary>Waits until the condition is true. It is checked once per frame, beginning with the next one.</summary>
    public static Wait Until(Func<bool> condition) => new(WaitKind.Condition, condition);

    public static Wait For(Awaitable awaitable) => new(WaitKind.Awaitable, awaitable);

    /// <summary>Returns a copy of this wait that is cancelled if the owner is destroyed.</summary>
    public Wait CancelIfDestroyed(EngineObject owner) =>
        new(_kind, _subject, _dueTime, _timeSource, owner, _token);

    /// <summary>Returns a copy of this wait that the token can cancel.</summary>
    public Wait WithCancellation(CancellationToken token) =>
        new(_kind, _subject, _dueTime, _timeSource, _owner, token);

    public Awaiter GetAwaiter() => new(PendingWait.Rent(this));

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

        /// <summary>Returns true if the wait was completed, or false if it was cancelled.</summary>
        public bool GetResult() => _pending.TakeResultAndRecycle();

        public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

        public void UnsafeOnCompleted(Action continuation) => _pending.ResumeLater(continuation);
    }
}
