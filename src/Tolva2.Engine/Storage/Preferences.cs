namespace Tolva2.Engine;

/// <summary>
/// Numbers and texts under keys, all in one file, so that what belongs together is saved together or not at all.
/// </summary>
public static class Preferences
{
    const string SavedAtKey = "Preferences.SavedAt";

    static readonly Dictionary<string, object> Values = [];
    static PreferencesFile? _file;

    public static IReadOnlyCollection<string> Keys => Values.Keys;

    /// <summary>Where they lie, and whatever else belongs to the same state; none before they are opened.</summary>
    public static string? Folder { get; private set; }

    /// <summary>The disk refuses them from now on or takes them again, or something was <see cref="QuarantineFolder"/>.</summary>
    public static event Action? SaveStatusChanged;

    /// <summary>Whether the disk took what was saved last.</summary>
    public static bool LastWriteSucceeded => _file?.LastWriteSucceeded ?? true;

    /// <summary>The folder of files that lay in the place of ours, and were damaged or from another game.</summary>
    public static string? QuarantineFolder => _file?.QuarantineFolder;

    /// <summary>The player was told of what was <see cref="QuarantineFolder"/>, and hears no more of it.</summary>
    public static void AcknowledgeQuarantine() => _file?.AcknowledgeQuarantine();

    /// <summary>When what was opened had been saved, by the game's own clock.</summary>
    public static DateTime LoadedSaveTime { get; private set; }

    /// <summary>Reads what is stored in this folder, the <see cref="Secrets"/> too, and writes there from now on.</summary>
    public static void Open(string folder)
    {
        Secrets.Open(folder);
        (_file, Folder) = (new(folder), folder);
        Values.Clear();
        foreach (var (key, value) in _file.Load())
            Values[key] = value;
        LoadedSaveTime =
            Values.Remove(SavedAtKey, out var saved) && saved is long ticks
                ? new(ticks, DateTimeKind.Utc)
                : _file.LoadedFileTime;
    }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int defaultValue = 0) =>
        Values.GetValueOrDefault(key) is int n ? n : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        Values.GetValueOrDefault(key) is float n ? n : defaultValue;

    public static string GetString(string key, string defaultValue = "") =>
        Values.GetValueOrDefault(key) is string text ? text : defaultValue;

    /// <summary>Answers whether it was another one before, or none.</summary>
    public static bool Set(string key, int value) => Replace(key, value);

    /// <inheritdoc cref="Set(string, int)"/>
    public static bool Set(string key, float value) => Replace(key, value);

    /// <inheritdoc cref="Set(string, int)"/>
    public static bool Set(string key, string value) => Replace(key, value);

    /// <summary>Answers whether there was one.</summary>
    public static bool Delete(string key) => Values.Remove(key);

    /// <summary>Writes the present values in the background. Ask at most once a frame.</summary>
    public static void Save() =>
        _file?.QueueWrite(new(Values) { [SavedAtKey] = Clock.UtcNow.Ticks });

    /// <summary>Writes the present values and waits for the disk; false when it refused.</summary>
    public static bool SaveAndWait()
    {
        Save();
        return WaitForPendingWrites();
    }

    /// <summary>Until what was saved so far is written; false where the disk refused it.</summary>
    internal static bool WaitForPendingWrites() => _file?.WaitForPendingWrites() ?? true;

    internal static void RaiseSaveStatusChanged() => Safely.Raise(SaveStatusChanged);

    /// <summary>Forgets the values in memory and the folder; the files stay.</summary>
    internal static void Close()
    {
        WaitForPendingWrites();
        (_file, Folder) = (null, null);
        Values.Clear();
        Secrets.Close();
    }

    static bool Replace(string key, object value)
    {
        if (Values.TryGetValue(key, out var former) && Equals(former, value))
            return false;
        Values[key] = value;
        return true;
    }
}
