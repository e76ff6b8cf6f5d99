using System.Globalization;

namespace Tolva2.Core;

/// <summary>
/// Saves values of the game on this computer, at the end of the frame. It remembers all keys, so that all values can be deleted
/// together.
/// </summary>
public static class TolvaStorage
{
    const string IndexKey = "TolvaStorage.SavedKeys";

    static readonly HashSet<string> StoredKeys = [];

    /// <summary>Raised with the key when a value has changed or was deleted.</summary>
    public static event Action<string>? OnKeySaved;

    public static IReadOnlyCollection<string> SavedKeys => StoredKeys;

    /// <summary>Loads the list of keys. Must be called once, before the first scene is loaded.</summary>
    public static void Initialize()
    {
        StoredKeys.Clear();
        if (Preferences.Has(IndexKey))
            StoredKeys.UnionWith(Preferences.GetString(IndexKey).Split(','));
    }

    public static int GetInt(string key, int defaultValue = 0) =>
        Preferences.GetInt(key, defaultValue);

    public static float GetFloat(string key, float defaultValue = 0) =>
        Preferences.GetFloat(key, defaultValue);

    public static string GetString(string key, string defaultValue = "") =>
        Preferences.GetString(key, defaultValue);

    /// <summary>Returns a whole number that is stored as text. If it is damaged, logs an error and deletes it.</summary>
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

    /// <summary>Returns a date, or <see cref="DateTime.MinValue"/> if there is none or if it is damaged.</summary>
    public static DateTime GetDate(string key)
    {
        var stored = GetLong(key);
        if (DateFromBinaryOrNull(stored) is { } date)
            return date;
        Log.Error($"The stored value of {key} is no date: {stored}");
        DeleteKey(key);
        return default;
    }

    /// <summary>Returns an object that is stored as JSON, or null if there is none or if it is damaged.</summary>
    public static T? GetJson<T>(string key)
        where T : class
    {
        var text = GetString(key);
        if (!Json.TryParse<T>(text, out var value) && text != "")
            Log.Error($"The stored value of {key} is damaged: '{text}'");
        return value;
    }

    /// <summary>Converts a stored number to a date. Returns null if the number is not a valid date.</summary>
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

    /// <summary>Deletes a value. Call <see cref="Save"/> afterwards to delete it on disk, too.</summary>
    public static void DeleteKey(string key)
    {
        var wasThere = Preferences.Delete(key);
        if (StoredKeys.Remove(key))
            SaveKeyList();
        if (wasThere)
            Safely.Raise(OnKeySaved, key);
    }

    /// <summary>Deletes all values of this class. Call <see cref="Save"/> afterwards to delete them on disk, too.</summary>
    public static void DeleteStorage()
    {
        foreach (var key in StoredKeys)
            Preferences.Delete(key);
        StoredKeys.Clear();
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
        if (StoredKeys.Add(key))
            SaveKeyList();
        PreferencesSaver.Save();
        if (hasChanged)
            Safely.Raise(OnKeySaved, key);
    }

    static void SaveKeyList() => Preferences.Set(IndexKey, string.Join(',', StoredKeys));
}
