using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>Writes log entries, analytics events and sounds to a file, and finds errors that were not expected.</summary>
sealed class RunLog : IDisposable
{
    readonly StreamWriter? _file;
    readonly List<string> _expected;
    readonly HashSet<string> _loggedExpected = [];

    public RunLog(string? path, List<string> expected)
    {
        _file = path is null ? null : new StreamWriter(path, append: true);
        _expected = expected;
        Log.Written += WriteEntry;
        ZandorHalvex.EventTracked += WriteEntry;
        Sounds.Started += WriteSoundEntry;
    }

    /// <summary>The first unexpected error, or an expected one that was not logged. Null if the run is successful.</summary>
    public string? FailureReason => _unexpectedError ?? MissingExpectedError;

    string? _unexpectedError;

    string? MissingExpectedError =>
        _expected.Find(text => !_loggedExpected.Contains(text)) is { } missing
            ? $"The expected error '{missing}' was not logged"
            : null;

    public void Dispose()
    {
        Log.Written -= WriteEntry;
        ZandorHalvex.EventTracked -= WriteEntry;
        Sounds.Started -= WriteSoundEntry;
        _file?.Dispose();
    }

    static double ElapsedSeconds => Math.Round(Clock.RealTime, 3);

    void WriteEntry(AnalyticsEvent analyticsEvent) =>
        _file?.WriteLine(
            Json.Serialize(
                new
                {
                    t = ElapsedSeconds,
                    @event = analyticsEvent.Name,
                    properties = analyticsEvent.Properties,
                    context = analyticsEvent.Context,
                }
            )
        );

    void WriteSoundEntry(string soundName) =>
        _file?.WriteLine(Json.Serialize(new { t = ElapsedSeconds, sound = soundName }));

    void WriteEntry(LogEntry entry)
    {
        var text = entry.Exception is null ? entry.Message : $"{entry.Message}: {entry.Exception}";
        _file?.WriteLine(
            Json.Serialize(
                new
                {
                    t = ElapsedSeconds,
                    level = entry.Level.ToString().ToLowerInvariant(),
                    text,
                }
            )
        );
        if (entry.Level != LogLevel.Error)
            return;
        if (_expected.Find(text.Contains) is { } expected)
        {
            _loggedExpected.Add(expected);
            return;
        }
        Console.Error.WriteLine(text);
        _unexpectedError ??= $"Unexpected error: {text.Split('\n')[0]}";
    }
}
