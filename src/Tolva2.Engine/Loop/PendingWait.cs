namespace Tolva2.Engine;

/// <summary>An async method that waits; reused, so that waiting allocates nothing.</summary>
sealed class PendingWait
{
    static readonly Stack<PendingWait> Spare = new();
    static readonly List<PendingWait> InFrame = [];
    static readonly List<PendingWait> AtEndOfFrame = [];

    Action? _continuation;

    public Wait Wait { get; private set; }

    public static PendingWait Rent(Wait wait)
    {
        if (wait.Nested is not null)
            throw new NotSupportedException("Steps run in a routine; start one and await it");
        var pending = Spare.TryPop(out var spare) ? spare : new();
        pending.Wait = wait;
        return pending;
    }

    public void Enlist(Action continuation)
    {
        _continuation = continuation;
        (Wait.IsForEndOfFrame ? AtEndOfFrame : InFrame).Add(this);
    }

    public bool TakeResult()
    {
        var ranItsCourse = !Wait.IsCutShort;
        Wait = default;
        _continuation = null;
        Spare.Push(this);
        return ranItsCourse;
    }

    public static void RunInFrame() => Run(InFrame);

    public static void RunEndOfFrame() => Run(AtEndOfFrame);

    public static void Reset()
    {
        InFrame.Clear();
        AtEndOfFrame.Clear();
    }

    static void Run(List<PendingWait> list)
    {
        var count = list.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var pending = list[i];
            if (pending.IsReady())
                Safely.Run(pending._continuation, "A task");
            else
                list[kept++] = pending;
        }
        list.RemoveRange(kept, count - kept);
    }

    bool IsReady()
    {
        try
        {
            return Wait.IsOver;
        }
        catch (Exception e)
        {
            Log.Error("The condition of a wait failed", e);
            return true;
        }
    }
}
