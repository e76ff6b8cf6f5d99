namespace Tolva2.DevTools;

public enum LogCategory
{
    General = 0,
    Analytics = 1,
    Assets = 2,
    Ads = 3,
    Player = 4,
    Zone = 5,
    Missions = 6,
    Events = 7,
    IAP = 8,
    Debugger = 9,
    Features = 10,
    Powers = 11,
    Pools = 100,
}

/// <summary>The log, with a word in front that says which part of the game speaks.</summary>
public static class TolvaLogger
{
    public static void Log(string message, LogCategory category = LogCategory.General) =>
        Engine.Log.Info(Tagged(message, category));

    public static void LogWarning(string message, LogCategory category = LogCategory.General) =>
        Engine.Log.Warning(Tagged(message, category));

    public static void LogError(string message, LogCategory category = LogCategory.General) =>
        Engine.Log.Error(Tagged(message, category));

    public static void LogException(
        Exception exception,
        LogCategory category = LogCategory.General
    ) => Engine.Log.Error(Tagged(exception.Message, category), exception);

    static string Tagged(string message, LogCategory category) =>
        category == LogCategory.General ? message : $"[{category}] {message}";
}
