namespace Tolva2.Engine;

/// <summary>An action that runs after a delay, unless its owner is destroyed before that.</summary>
public sealed class DelayedCall
{
    static readonly List<DelayedCall> Pending = [];

    readonly Action _action;
    readonly EngineObject? _owner;
    readonly TimeSource _timeSource;
    readonly float _dueTime;
    readonly long _startFrame = Clock.FrameNumber;

    DelayedCall(float seconds, Action action, TimeSource timeSource, EngineObject? owner)
    {
        _action = action;
        _owner = owner;
        _timeSource = timeSource;
        _dueTime = Clock.GetTime(timeSource) + seconds;
    }

    public bool IsPending { get; private set; } = true;

    public static DelayedCall After(
        float seconds,
        Action action,
        TimeSource timeSource = TimeSource.Game,
        EngineObject? owner = null
    )
    {
        var call = new DelayedCall(seconds, action, timeSource, owner);
        Pending.Add(call);
        return call;
    }

    public static DelayedCall NextFrame(Action action, EngineObject? owner = null) =>
        After(0, action, TimeSource.Unscaled, owner);

    public void Cancel() => IsPending = false;

    internal static void RunDueCalls()
    {
        var count = Pending.Count;
        for (var i = 0; i < count; i++)
            Pending[i].RunIfDue();
        Pending.RemoveAll(static call => !call.IsPending);
    }

    internal static void Reset() => Pending.Clear();

    void RunIfDue()
    {
        if (_owner is { IsDestroyed: true })
            IsPending = false;
        if (!IsPending || Clock.FrameNumber <= _startFrame || Clock.GetTime(_timeSource) < _dueTime)
            return;
        IsPending = false;
        Safely.Run(_action, "A delayed call");
    }
}
