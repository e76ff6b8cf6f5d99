namespace Tolva2.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

public readonly record struct LogEntry(LogLevel Level, string Message, Exception? Exception);

/// <summary>Where the game says what happened. An error is said once, with what it concerns.</summary>
public static class Log
{
    static readonly Lock Gate = new();

    /// <summary>Every entry, on the thread that wrote it.</summary>
    public static event Action<LogEntry>? Written;

    public static void Info(string message) => Write(new(LogLevel.Info, message, null));

    public static void Warning(string message) => Write(new(LogLevel.Warning, message, null));

    public static void Error(string message, Exception? exception = null) =>
        Write(new(LogLevel.Error, message, exception));

    static void Write(LogEntry entry)
    {
        lock (Gate)
            Written?.Invoke(entry);
    }
}
