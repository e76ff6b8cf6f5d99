namespace Tolva2.Engine;

/// <summary>
/// Numbers and texts that are stored under keys. All are in one file, so that related values are always saved together.
/// </summary>
public static class Preferences
{
    const string SavedAtKey = "Preferences.SavedAt";

    static readonly Dictionary<string, object> Values = [];
    static PreferencesFile? _file;

    public static IReadOnlyCollection<string> Keys => Values.Keys;

    /// <summary>Folder for the preferences and other saved data, or null before <see cref="Open"/> is called.</summary>
    public static string? Folder { get; private set; }

    /// <summary>Raised when saving fails or works again, and when files are moved to <see cref="QuarantineFolder"/>.</summary>
    public static event Action? SaveStatusChanged;

    /// <summary>Whether the last attempt to save worked. Also true before the first one.</summary>
    public static bool LastWriteSucceeded => _file?.LastWriteSucceeded ?? true;

    /// <summary>
    /// Folder to which damaged or unknown save files were moved, or null if there is nothing to tell the player.
    /// </summary>
    public static string? QuarantineFolder => _file?.QuarantineFolder;

    /// <summary>Called when the player has been told of <see cref="QuarantineFolder"/>, which is null from then on.</summary>
    public static void AcknowledgeQuarantine() => _file?.AcknowledgeQuarantine();

    /// <summary>When the loaded preferences were saved, in UTC.</summary>
    public static DateTime LoadedSaveTime { get; private set; }

    /// <summary>Loads the preferences and <see cref="Secrets"/> from a folder. From then on, they are saved there.</summary>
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

    /// <summary>Stores a value. Returns false if the key already had the same value.</summary>
    public static bool Set(string key, int value) => Replace(key, value);

    /// <inheritdoc cref="Set(string, int)"/>
    public static bool Set(string key, float value) => Replace(key, value);

    /// <inheritdoc cref="Set(string, int)"/>
    public static bool Set(string key, string value) => Replace(key, value);

    /// <summary>Removes a value. Returns false if there was none.</summary>
    public static bool Delete(string key) => Values.Remove(key);

    /// <summary>Writes all values to disk in the background. Call this at most once per frame.</summary>
    public static void Save() =>
        _file?.QueueWrite(new(Values) { [SavedAtKey] = Clock.UtcNow.Ticks });

    /// <summary>Writes all values to disk and waits until this is done. Returns false if it failed.</summary>
    public static bool SaveAndWait()
    {
        Save();
        return WaitForPendingWrites();
    }

    /// <summary>Waits until everything is written to disk. Returns false if the last attempt failed.</summary>
    internal static bool WaitForPendingWrites() => _file?.WaitForPendingWrites() ?? true;

    internal static void RaiseSaveStatusChanged() => Safely.Raise(SaveStatusChanged);

    /// <summary>Waits until everything is written to disk, then clears the values in memory. The files remain.</summary>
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
