namespace Tolva2.Engine;

/// <summary>Steps of a component that wait in between. They end for good when its object is switched off or destroyed.</summary>
public sealed class Routine : Ongoing
{
    readonly Stack<IEnumerator<Wait>> _steps = new();
    readonly Component _owner;
    readonly int _spell;
    bool _stopped;

    internal Routine(IEnumerator<Wait> steps, Component owner)
    {
        _steps.Push(steps);
        _owner = owner;
        _spell = owner.Object.Deactivations;
    }

    public override bool IsOver =>
        _stopped || _owner.IsDestroyed || _owner.Object.Deactivations != _spell;

    internal Wait Current { get; private set; }

    public void Stop() => _stopped = true;

    /// <summary>Runs up to the next wait.</summary>
    internal void GoOn()
    {
        try
        {
            while (!IsOver)
            {
                if (!_steps.Peek().MoveNext())
                {
                    _steps.Pop();
                    if (_steps.Count == 0)
                        Stop();
                    continue;
                }
                Current = _steps.Peek().Current;
                if (Current.Nested is not { } nested)
                    return;
                _steps.Push(nested);
            }
        }
        catch (Exception e)
        {
            Stop();
            Log.Error($"A routine failed in {_owner}", e);
        }
    }
}

/// <summary>All routines, in the order in which they were started.</summary>
static class Routines
{
    static readonly List<Routine> All = [];

    public static Routine Start(IEnumerator<Wait> steps, Component owner)
    {
        var routine = new Routine(steps, owner);
        if (!owner.Object.IsActiveInHierarchy)
        {
            Log.Warning($"{owner} is not active, so its routine does not start");
            routine.Stop();
            return routine;
        }
        routine.GoOn();
        if (!routine.IsOver)
            All.Add(routine);
        return routine;
    }

    public static void Update() => Update(endOfFrame: false);

    public static void RunEndOfFrame() => Update(endOfFrame: true);

    public static void Reset() => All.Clear();

    static void Update(bool endOfFrame)
    {
        var count = All.Count;
        for (var i = 0; i < count; i++)
            if (!All[i].IsOver && All[i].Current.IsForEndOfFrame == endOfFrame && CanGoOn(All[i]))
                All[i].GoOn();
        All.RemoveAll(static routine => routine.IsOver);
    }

    static bool CanGoOn(Routine routine)
    {
        try
        {
            return routine.Current.IsOver;
        }
        catch (Exception e)
        {
            routine.Stop();
            Log.Error("The condition of a routine failed", e);
            return false;
        }
    }
}
