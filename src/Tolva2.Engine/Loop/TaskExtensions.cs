namespace Tolva2.Engine;

public static class TaskExtensions
{
    /// <summary>Lets a task run on its own and logs its error.</summary>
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

    /// <summary>The result of the task, or the default where it takes longer; the task then goes on unobserved.</summary>
    public static async Task<T?> WaitWithTimeout<T>(this Task<T> task, TimeSpan timeout)
    {
        var end = Clock.RealTime + timeout.TotalSeconds;
        if (!task.IsCompleted)
            await Wait.Until(() => task.IsCompleted || Clock.RealTime >= end);
        return task.IsCompleted ? await task : default;
    }
}
