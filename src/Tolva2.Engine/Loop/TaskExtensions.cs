namespace Tolva2.Engine;

public static class TaskExtensions
{
    /// <summary>Lets a task run without awaiting it. If it fails, the error is logged.</summary>
    public static async void Forget(this Task task, string taskName = "A task")
    {
        try
        {
            await task;
        }
        catch (Exception e)
        {
            Log.Error($"{taskName} failed", e);
        }
    }

    /// <summary>
    /// Returns the result of the task, or the default value if the task takes longer than the timeout. The task is not stopped.
    /// </summary>
    public static async Task<T?> WaitWithTimeout<T>(this Task<T> task, TimeSpan timeout)
    {
        var end = Clock.RealTime + timeout.TotalSeconds;
        if (!task.IsCompleted)
            await Wait.Until(() => task.IsCompleted || Clock.RealTime >= end);
        return task.IsCompleted ? await task : default;
    }
}
