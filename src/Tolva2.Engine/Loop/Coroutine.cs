namespace Tolva2.Engine;

/// <summary>
/// A method of a component that runs over several frames and pauses at each <see cref="Wait"/>. It stops for good when the
/// component's object is deactivated or destroyed.
/// </summary>
public sealed class Coroutine : Awaitable
{
    readonly IEnumerator<Wait> _steps;
    readonly Component _owner;
    readonly int _deactivationsAtStart;
    bool _stopped;

    internal Coroutine(IEnumerator<Wait> steps, Component owner)
    {
        (_steps, _owner) = (steps, owner);
        _deactivationsAtStart = owner.Object.DeactivationCount;
    }

    public override bool IsOver =>
        _stopped || _owner.IsDestroyed || _owner.Object.DeactivationCount != _deactivationsAtStart;

    internal Wait CurrentWait { get; private set; }

    public void Stop() => _stopped = true;

    internal void RunToNextWait()
    {
        try
        {
            if (_steps.MoveNext())
                CurrentWait = _steps.Current;
            else
                Stop();
        }
        catch (Exception e)
        {
            Stop();
            Log.Error($"A coroutine of {_owner} failed, and was stopped", e);
        }
    }
}

/// <summary>All running coroutines, in the order in which they were started.</summary>
static class Coroutines
{
    static readonly List<Coroutine> All = [];

    public static Coroutine Start(IEnumerator<Wait> steps, Component owner)
    {
        var routine = new Coroutine(steps, owner);
        if (!owner.Object.IsActiveInHierarchy)
        {
            Log.Warning($"{owner} is not active, so its coroutine does not start");
            routine.Stop();
            return routine;
        }
        routine.RunToNextWait();
        if (!routine.IsOver)
            All.Add(routine);
        return routine;
    }

    public static void Update() => ResumeCoroutines(endOfFrame: false);

    public static void ResumeAtEndOfFrame() => ResumeCoroutines(endOfFrame: true);

    public static void Reset() => All.Clear();

    static void ResumeCoroutines(bool endOfFrame)
    {
        var count = All.Count;
        for (var i = 0; i < count; i++)
            if (
                !All[i].IsOver
                && All[i].CurrentWait.IsForEndOfFrame == endOfFrame
                && CanContinue(All[i])
            )
                All[i].RunToNextWait();
        All.RemoveAll(static routine => routine.IsOver);
    }

    static bool CanContinue(Coroutine coroutine)
    {
        try
        {
            return coroutine.CurrentWait.IsOver;
        }
        catch (Exception e)
        {
            coroutine.Stop();
            Log.Error("A coroutine was stopped, because the condition it waited for failed", e);
            return false;
        }
    }
}
