using System.Runtime.CompilerServices;

namespace Tolva2.Engine;

/// <summary>Runs callbacks and logs their exceptions, so that the code after them still runs.</summary>
public static class Safely
{
    public static void Run(Action? action, string actionName)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error($"{actionName} failed", e);
        }
    }

    /// <summary>Calls every handler of an event, even if an earlier one throws an exception.</summary>
    public static void Raise(
        Action? handlers,
        [CallerArgumentExpression(nameof(handlers))] string eventName = ""
    )
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Run(handler, eventName);
    }

    public static void Raise<T>(
        Action<T>? handlers,
        T value,
        [CallerArgumentExpression(nameof(handlers))] string eventName = ""
    )
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            try
            {
                handler(value);
            }
            catch (Exception e)
            {
                Log.Error($"{eventName} failed", e);
            }
    }

    public static void Raise<T1, T2>(
        Action<T1, T2>? handlers,
        T1 first,
        T2 second,
        [CallerArgumentExpression(nameof(handlers))] string eventName = ""
    )
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            try
            {
                handler(first, second);
            }
            catch (Exception e)
            {
                Log.Error($"{eventName} failed", e);
            }
    }
}
