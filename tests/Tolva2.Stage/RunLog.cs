using Tolva2.Sdk;

namespace Tolva2.Stage;

/// <summary>Keeps every log line, event and sound, and notices the errors that nobody expected.</summary>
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
        Sounds.Started += WriteSound;
    }

    /// <summary>The first thing that should not have been logged, or one that should have.</summary>
    public string? FailureReason => _unexpectedError ?? MissingError;

    string? _unexpectedError;

    string? MissingError =>
        _expected.Find(text => !_loggedExpected.Contains(text)) is { } missing
            ? $"The error '{missing}' was not logged"
            : null;

    public void Dispose()
    {
        Log.Written -= WriteEntry;
        ZandorHalvex.EventTracked -= WriteEntry;
        Sounds.Started -= WriteSound;
        _file?.Dispose();
    }

    static double Now => Math.Round(Clock.RealTime, 3);

    void WriteEntry(AnalyticsEvent happened) =>
        _file?.WriteLine(
            Json.Serialize(
                new
                {
                    t = Now,
                    @event = happened.Name,
                    properties = happened.Properties,
                    context = happened.Context,
                }
            )
        );

    void WriteSound(string name) => _file?.WriteLine(Json.Serialize(new { t = Now, sound = name }));

    void WriteEntry(LogEntry entry)
    {
        var text = entry.Exception is null ? entry.Message : $"{entry.Message}: {entry.Exception}";
        _file?.WriteLine(
            Json.Serialize(
                new
                {
                    t = Now,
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
