namespace Tolva2.Engine;

/// <summary>
/// An async method that currently awaits a <see cref="Tolva2.Engine.Wait"/>. The objects are reused, so that waiting allocates no
/// memory.
/// </summary>
sealed class PendingWait
{
    static readonly Stack<PendingWait> Pool = new();
    static readonly List<PendingWait> WaitingDuringFrame = [];
    static readonly List<PendingWait> WaitingForEndOfFrame = [];

    Action? _continuation;

    public Wait Wait { get; private set; }

    public static PendingWait Rent(Wait wait)
    {
        var pending = Pool.TryPop(out var spare) ? spare : new();
        pending.Wait = wait;
        return pending;
    }

    public void ResumeLater(Action continuation)
    {
        _continuation = continuation;
        (Wait.IsForEndOfFrame ? WaitingForEndOfFrame : WaitingDuringFrame).Add(this);
    }

    public bool TakeResultAndRecycle()
    {
        var ranItsCourse = !Wait.IsCancelled;
        Wait = default;
        _continuation = null;
        Pool.Push(this);
        return ranItsCourse;
    }

    public static void ResumeDuringFrame() => ResumeFinishedWaits(WaitingDuringFrame);

    public static void ResumeAtEndOfFrame() => ResumeFinishedWaits(WaitingForEndOfFrame);

    public static void Reset()
    {
        WaitingDuringFrame.Clear();
        WaitingForEndOfFrame.Clear();
    }

    static void ResumeFinishedWaits(List<PendingWait> list)
    {
        var count = list.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var pending = list[i];
            if (pending.IsReady())
                Safely.Run(pending._continuation, "Continuing an async method after a wait");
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
            Log.Error("The condition of a wait failed, so the wait ends", e);
            return true;
        }
    }
}
