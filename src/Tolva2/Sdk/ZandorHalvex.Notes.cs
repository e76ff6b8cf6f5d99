using System.Collections.Concurrent;

namespace Tolva2.Sdk;

/// <summary>An event for the statistics.</summary>
/// <param name="Providers">The services that the event is meant for, or null for all.</param>
public sealed record AnalyticsEvent(
    string Name,
    object? Properties = null,
    object? Context = null,
    string? Type = "custom",
    IReadOnlyList<ZandorHalvex.AnalyticsProvider>? Providers = null
);

/// <summary>Result of a match, for the statistics.</summary>
public sealed record GameFinishedParameters(
    string Level,
    bool Won,
    float Score,
    string EndReason,
    int PowerUpsUsed,
    int Revives,
    int RevivesByVideo,
    int GemsSpentOnRevives
);

/// <summary>Something that the player has earned or paid, for the statistics.</summary>
public sealed record ItemTransactionParameters(
    string Item,
    string ItemType,
    double Units,
    string Transaction,
    string Placement,
    string? PlacementId,
    double Balance
);

/// <summary>Writes statistics and errors to a file on this computer.</summary>
[UnusedInGame(nameof(EventTracked), Reason = "only tests and Stage use it")]
public static partial class ZandorHalvex
{
    /// <summary>Services that an event can be meant for. Nothing is sent to them, because events stay on this computer.</summary>
    public enum AnalyticsProvider
    {
        ZandorAnalytics = 0,
        ExternalAnalytics = 1,
        Adjust = 2,
    }

    static readonly ConcurrentDictionary<string, string> CrashData = new();
    static LocalLog? _localLog;

    public static event Action<AnalyticsEvent>? EventTracked;

    /// <summary>Counts and reports a new match. Many features are unlocked by the number of matches.</summary>
    public static void OnGameStarted(string level, object context)
    {
        AnalyticsHelper.IncreaseGameCount();
        TrackEvent(new("game_started", new { level }, context, "game"));
    }

    public static void OnGameFinished(GameFinishedParameters match, object context) =>
        TrackEvent(new("game_finished", match, context, "game"));

    public static void OnItemTransaction(ItemTransactionParameters transaction) =>
        TrackEvent(new("item_transaction", transaction, Type: "item"));

    public static void OnGameInteractable() => TrackEvent(new("game_interactable", Type: "app"));

    public static void TrackCustomEvent(
        string name,
        object? properties = null,
        object? context = null,
        string? type = "custom",
        IReadOnlyList<AnalyticsProvider>? providers = null
    ) => TrackEvent(new(name, properties, context, type, providers));

    /// <summary>Stores a value that is included in all later error reports.</summary>
    public static void SetCrashReportingCustomData(string key, string? value) =>
        CrashData[key] = value ?? "null";

    public static void SetCrashReportingUserId(string id) =>
        SetCrashReportingCustomData("user", id);

    /// <summary>Logs what happened, to help explain a later error.</summary>
    public static void LogCrashReportingMessage(string message) =>
        _localLog?.Write(new { time = Clock.UtcNow, message });

    /// <summary>Opens the log file. It stays open while the game exits, because that can still end and report a match.</summary>
    static void OpenLocalLog(string folder)
    {
        CloseLocalLog();
        _localLog = new(folder);
        Log.Written += LogErrorLocally;
        App.Paused += LogPauseLocally;
    }

    static void CloseLocalLog()
    {
        Log.Written -= LogErrorLocally;
        App.Paused -= LogPauseLocally;
        _localLog?.Dispose();
        _localLog = null;
    }

    static void TrackEvent(AnalyticsEvent happened)
    {
        Safely.Run(
            () => _localLog?.Write(new { time = Clock.UtcNow, happened }),
            $"Noting {happened.Name}"
        );
        Safely.Raise(EventTracked, happened);
    }

    static void LogErrorLocally(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            _localLog?.Write(
                new
                {
                    time = Clock.UtcNow,
                    error = entry.Message,
                    exception = entry.Exception?.ToString(),
                    state = CrashData,
                }
            );
    }

    static void LogPauseLocally(bool isPaused)
    {
        SetCrashReportingCustomData("IsAppPaused", $"{isPaused}");
        LogCrashReportingMessage($"Set app pause {isPaused}");
    }
}
