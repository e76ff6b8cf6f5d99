namespace Tolva2.World;

/// <summary>Counts the player's progress in the task of a quest. Does nothing in matches without a quest.</summary>
public sealed class WorldMapQuestTaskManager : IService
{
    public event Action? OnWorldMapQuestTaskProgressUpdated;

    /// <summary>The task of the quest that is being played, or null in a match without a quest.</summary>
    public WorldMapQuestActiveTaskData? ActiveTask { get; set; }

    /// <summary>Increases the progress if the current quest has this kind of task.</summary>
    public void TryIncrementTaskProgress(WorldMapQuestTasks kind, float increment)
    {
        if (ActiveTask is { IsCompleted: false } task && task.Task == kind)
            SetTaskProgress(task, task.CurrentCount + (int)MathF.Floor(increment));
    }

    /// <summary>Sets the progress to a new total if the current quest has this kind of task.</summary>
    public void TrySetTaskProgress(WorldMapQuestTasks kind, float value)
    {
        if (ActiveTask is { } task && task.Task == kind)
            SetTaskProgress(task, (int)MathF.Floor(value));
    }

    /// <summary>
    /// For tasks that must be done without a break. Called when the player stops: sets the progress to the given value, or back
    /// to 0 if that does not complete the task.
    /// </summary>
    public void TrySetTaskProgressOrResetIfNotMet(WorldMapQuestTasks kind, float value)
    {
        TrySetTaskProgress(kind, value);
        if (ActiveTask is { IsCompleted: false } task && task.Task == kind)
            SetTaskProgress(task, 0);
    }

    /// <summary>For testers: completes the task of the current quest.</summary>
    public void Complete()
    {
        if (ActiveTask is { } task)
            SetTaskProgress(task, task.RequiredCount);
    }

    void SetTaskProgress(WorldMapQuestActiveTaskData task, int count)
    {
        count = Math.Min(count, task.RequiredCount);
        if (count == task.CurrentCount)
            return;
        task.CurrentCount = count;
        task.IsCompleted |= count >= task.RequiredCount;
        Safely.Raise(OnWorldMapQuestTaskProgressUpdated);
    }
}
