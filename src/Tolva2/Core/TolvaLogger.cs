namespace Tolva2.Core;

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

/// <summary>Logs messages that begin with their category, such as [Ads].</summary>
public static class TolvaLogger
{
    public static void LogWarning(string message, LogCategory category) =>
        Log.Warning($"[{category}] {message}");

    public static void LogError(
        string message,
        LogCategory category,
        Exception? exception = null
    ) => Log.Error($"[{category}] {message}", exception);
}
