using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>Something that goes on for a while and can be waited for.</summary>
public abstract class Ongoing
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
    enum Kind
    {
        NextFrame,
        EndOfFrame,
        Seconds,
        Condition,
        Ongoing,
        Steps,
    }

    readonly Kind _kind;
    readonly Pace _pace;
    readonly float _due;
    readonly long _startFrame;
    readonly object? _subject;
    readonly EngineObject? _owner;
    readonly CancellationToken _token;

    Wait(
        Kind kind,
        object? subject = null,
        float due = 0,
        Pace pace = Pace.Game,
        EngineObject? owner = null,
        CancellationToken token = default
    )
    {
        _kind = kind;
        _subject = subject;
        _due = due;
        _pace = pace;
        _owner = owner;
        _token = token;
        _startFrame = Clock.Frame;
    }

    public static Wait NextFrame => new(Kind.NextFrame);

    /// <summary>Until everything of this frame has moved, before the destroyed are taken down and the frame is drawn.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>At least until the next frame, also for 0 seconds.</summary>
    public static Wait Seconds(float seconds, Pace pace = Pace.Game) =>
        new(Kind.Seconds, due: Clock.TimeOf(pace) + seconds, pace: pace);

    /// <summary>Until the condition holds; it is tested once a frame, from the next one on.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Condition, condition);

    public static Wait For(Ongoing thing) => new(Kind.Ongoing, thing);

    /// <summary>In a routine: until these steps have run, as part of the same routine.</summary>
    public static Wait For(IEnumerator<Wait> steps) => new(Kind.Steps, steps);

    /// <summary>The same wait, cut short when the owner is destroyed.</summary>
    public Wait WhileAlive(EngineObject owner) => new(_kind, _subject, _due, _pace, owner, _token);

    /// <summary>The same wait, cut short by the token.</summary>
    public Wait Unless(CancellationToken token) => new(_kind, _subject, _due, _pace, _owner, token);

    public Awaiter GetAwaiter() => new(PendingWait.Rent(this));

    internal IEnumerator<Wait>? Nested => _kind == Kind.Steps ? (IEnumerator<Wait>)_subject! : null;

    internal bool IsForEndOfFrame => _kind == Kind.EndOfFrame;

    internal bool IsCutShort => _owner is { IsDestroyed: true } || _token.IsCancellationRequested;

    internal bool IsOver => IsCutShort || IsDone;

    bool IsDone =>
        _kind switch
        {
            Kind.EndOfFrame => true,
            Kind.Seconds => Clock.Frame > _startFrame && Clock.TimeOf(_pace) >= _due,
            Kind.Condition => Clock.Frame > _startFrame && ((Func<bool>)_subject!)(),
            Kind.Ongoing => ((Ongoing)_subject!).IsOver,
            _ => Clock.Frame > _startFrame,
        };

    public readonly struct Awaiter : ICriticalNotifyCompletion
    {
        readonly PendingWait _pending;

        internal Awaiter(PendingWait pending) => _pending = pending;

        public bool IsCompleted => _pending.Wait.IsCutShort;

        /// <summary>True when the wait ran its course, false when it was cut short.</summary>
        public bool GetResult() => _pending.TakeResult();

        public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

        public void UnsafeOnCompleted(Action continuation) => _pending.Enlist(continuation);
    }
}
