using System.Globalization;

namespace Tolva2.Core;

/// <summary>
/// The game's own values on this machine. It remembers every key that it wrote, so that all of them can be deleted, and
/// has the disk written once at the end of a frame.
/// </summary>
public static class TolvaStorage
{
    const string IndexKey = "TolvaStorage.SavedKeys";

    static readonly HashSet<string> Index = [];

    /// <summary>The value under this key is another one now, or gone.</summary>
    public static event Action<string>? OnKeySaved;

    /// <summary>All under which something is stored.</summary>
    public static IReadOnlyCollection<string> SavedKeys => Index;

    /// <summary>Reads the index; once, before the first scene.</summary>
    public static void Initialize()
    {
        Index.Clear();
        if (Preferences.Has(IndexKey))
            Index.UnionWith(Preferences.GetString(IndexKey).Split(','));
    }

    public static int GetInt(string key, int defaultValue = 0) =>
        Preferences.GetInt(key, defaultValue);

    public static float GetFloat(string key, float defaultValue = 0) =>
        Preferences.GetFloat(key, defaultValue);

    public static string GetString(string key, string defaultValue = "") =>
        Preferences.GetString(key, defaultValue);

    /// <summary>A whole number that is stored as text. A damaged one is told once and dropped.</summary>
    public static long GetLong(string key, long defaultValue = 0)
    {
        var text = GetString(key);
        if (text == "")
            return defaultValue;
        if (long.TryParse(text, NumberStyles.AllowLeadingSign, provider: null, out var value))
            return value;
        Log.Error($"The stored value of {key} is damaged: '{text}'");
        DeleteKey(key);
        return defaultValue;
    }

    /// <summary>The earliest moment there is, where none was stored. A damaged one is told once and dropped.</summary>
    public static DateTime GetDate(string key)
    {
        var stored = GetLong(key);
        if (DateFromBinaryOrNull(stored) is { } date)
            return date;
        Log.Error($"The stored value of {key} is no date: {stored}");
        DeleteKey(key);
        return default;
    }

    /// <summary>Null where the calendar has no such moment.</summary>
    internal static DateTime? DateFromBinaryOrNull(long binaryDate)
    {
        try
        {
            return DateTime.FromBinary(binaryDate);
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    public static bool HasKey(string key) => Preferences.Has(key);

    public static void SetInt(string key, int value)
    {
        ThrowIfKeyInvalid(key);
        OnValueStored(key, hasChanged: Preferences.Set(key, value));
    }

    public static void SetFloat(string key, float value)
    {
        ThrowIfKeyInvalid(key);
        OnValueStored(key, hasChanged: Preferences.Set(key, value));
    }

    public static void SetString(string key, string value)
    {
        ThrowIfKeyInvalid(key);
        OnValueStored(key, hasChanged: Preferences.Set(key, value));
    }

    public static void SetDate(string key, DateTime value) => SetString(key, $"{value.ToBinary()}");

    /// <summary>Deletes a value; the disk follows with the next request to save.</summary>
    public static void DeleteKey(string key)
    {
        var wasThere = Preferences.Delete(key);
        if (Index.Remove(key))
            SaveKeyList();
        if (wasThere)
            Safely.Raise(OnKeySaved, key);
    }

    /// <summary>Deletes every value that was written here; the disk follows with the next request to save.</summary>
    public static void DeleteStorage()
    {
        foreach (var key in Index)
            Preferences.Delete(key);
        Index.Clear();
        Preferences.Delete(IndexKey);
    }

    public static void Save() => PreferencesSaver.Save();

    static void ThrowIfKeyInvalid(string key)
    {
        if (key.Contains(','))
            throw new ArgumentException("The key cannot contain commas", nameof(key));
    }

    static void OnValueStored(string key, bool hasChanged)
    {
        if (Index.Add(key))
            SaveKeyList();
        PreferencesSaver.Save();
        if (hasChanged)
            Safely.Raise(OnKeySaved, key);
    }

    static void SaveKeyList() => Preferences.Set(IndexKey, string.Join(',', Index));
}
