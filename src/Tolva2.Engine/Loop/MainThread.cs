using System.Collections.Concurrent;

namespace Tolva2.Engine;

/// <summary>
/// Runs work from other threads on the main thread, and continues async methods there, at a fixed point of each frame.
/// </summary>
public static class MainThread
{
    static readonly ConcurrentQueue<Action> Posted = new();
    static readonly ConcurrentQueue<(SendOrPostCallback Callback, object? State)> Continuations =
        new();

    /// <summary>The synchronization context that lets async methods continue on the main thread.</summary>
    public static SynchronizationContext Context { get; } = new FrameContext();

    /// <summary>Makes the calling thread the main thread, and logs the exceptions of tasks that nobody awaits.</summary>
    public static void UseCurrentThread()
    {
        SynchronizationContext.SetSynchronizationContext(Context);
        TaskScheduler.UnobservedTaskException += (_, e) =>
        {
            e.SetObserved();
            Log.Error("A task that nobody awaits failed", e.Exception);
        };
    }

    /// <summary>Runs the action on the main thread at the start of the next frame. Any thread can call this.</summary>
    public static void Post(Action action) => Posted.Enqueue(action);

    internal static void RunPostedActions()
    {
        for (var left = Posted.Count; left > 0 && Posted.TryDequeue(out var action); left--)
            Safely.Run(action, "An action that was posted to the main thread");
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
                Log.Error("An async method failed", e);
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
