using System.Collections.Concurrent;

namespace Tolva2.Engine;

/// <summary>Brings work from anywhere to the thread of the game, and tasks back to their phase of the frame.</summary>
public static class MainThread
{
    static readonly ConcurrentQueue<Action> Posted = new();
    static readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> Continuations =
        new();

    /// <summary>Under this context, an async method goes on in the frame phase of the tasks.</summary>
    public static SynchronizationContext Context { get; } = new FrameContext();

    /// <summary>Makes the calling thread the one of the game; errors of tasks that nobody awaits are logged.</summary>
    public static void UseCurrentThread()
    {
        SynchronizationContext.SetSynchronizationContext(Context);
        TaskScheduler.UnobservedTaskException += (_, e) =>
        {
            e.SetObserved();
            Log.Error("A task that nobody awaits failed", e.Exception);
        };
    }

    /// <summary>Runs the action at the start of the next frame; any thread may call.</summary>
    public static void Post(Action action) => Posted.Enqueue(action);

    internal static void RunPostedActions()
    {
        for (var left = Posted.Count; left > 0 && Posted.TryDequeue(out var action); left--)
            Safely.Run(action, "Work for the main thread");
    }

    internal static void RunContinuations()
    {
        PendingWait.ResumeDuringFrame();
        for (
            var left = Continuations.Count;
            left > 0 && Continuations.TryDequeue(out var next);
            left--
        )
            try
            {
                next.Callback(next.State);
            }
            catch (Exception e)
            {
                Log.Error("A task failed", e);
            }
    }

    internal static void Reset()
    {
        Posted.Clear();
        Continuations.Clear();
        PendingWait.Reset();
    }

    sealed class FrameContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) =>
            Continuations.Enqueue((callback, state));

        public override void Send(SendOrPostCallback callback, object? state) => callback(state);

        public override SynchronizationContext CreateCopy() => this;
    }
}
