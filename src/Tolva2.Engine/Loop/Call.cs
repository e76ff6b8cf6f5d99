namespace Tolva2.Engine;

/// <summary>A call that was put off. It belongs to nobody, unless it is given an owner with whom it ends.</summary>
public sealed class Call
{
    static readonly List<Call> Pending = [];

    readonly Action _action;
    readonly EngineObject? _owner;
    readonly Pace _pace;
    readonly float _due;
    readonly long _startFrame = Clock.Frame;

    Call(float seconds, Action action, Pace pace, EngineObject? owner)
    {
        _action = action;
        _owner = owner;
        _pace = pace;
        _due = Clock.TimeOf(pace) + seconds;
    }

    public bool IsPending { get; private set; } = true;

    public static Call After(
        float seconds,
        Action action,
        Pace pace = Pace.Game,
        EngineObject? owner = null
    )
    {
        var call = new Call(seconds, action, pace, owner);
        Pending.Add(call);
        return call;
    }

    public static Call NextFrame(Action action, EngineObject? owner = null) =>
        After(0, action, Pace.Unscaled, owner);

    public void Cancel() => IsPending = false;

    internal static void RunDue()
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
        if (!IsPending || Clock.Frame <= _startFrame || Clock.TimeOf(_pace) < _due)
            return;
        IsPending = false;
        Safely.Run(_action, "A put-off call");
    }
}
