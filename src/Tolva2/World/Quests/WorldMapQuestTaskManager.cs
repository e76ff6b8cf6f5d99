namespace Tolva2.World;

/// <summary>Counts what the player does in the match of a quest. In other matches there is no task, and nothing is counted.</summary>
public sealed class WorldMapQuestTaskManager : IService
{
    public event Action? OnWorldMapQuestTaskProgressUpdated;

    /// <summary>What the quest that is played asks for.</summary>
    public WorldMapQuestActiveTaskData? ActiveTask { get; set; }

    /// <summary>More of it was done.</summary>
    public void TryIncrementTaskProgress(WorldMapQuestTasks kind, float increment)
    {
        if (ActiveTask is { IsCompleted: false } task && task.Task == kind)
            Count(task, task.CurrentCount + (int)MathF.Floor(increment));
    }

    /// <summary>So much of it was done in this match.</summary>
    public void TrySetTaskProgress(WorldMapQuestTasks kind, float value)
    {
        if (ActiveTask is { } task && task.Task == kind)
            Count(task, (int)MathF.Floor(value));
    }

    /// <summary>So much was done in one go, which is over: what was not enough counts for nothing.</summary>
    public void TrySetTaskProgressOrResetIfNotMet(WorldMapQuestTasks kind, float value)
    {
        TrySetTaskProgress(kind, value);
        if (ActiveTask is { IsCompleted: false } task && task.Task == kind)
            Count(task, 0);
    }

    /// <summary>For testers.</summary>
    public void Complete()
    {
        if (ActiveTask is { } task)
            Count(task, task.RequiredCount);
    }

    void Count(WorldMapQuestActiveTaskData task, int count)
    {
        count = Math.Min(count, task.RequiredCount);
        if (count == task.CurrentCount)
            return;
        task.CurrentCount = count;
        task.IsCompleted |= count >= task.RequiredCount;
        Safely.Raise(OnWorldMapQuestTaskProgressUpdated);
    }
}
