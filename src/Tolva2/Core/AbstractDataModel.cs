namespace Tolva2.Core;

/// <summary>
/// Base class for saved values that are accessed as properties. The storage key consists of the prefix of the class and the name
/// of the property. Nothing is cached.
/// </summary>
public abstract class AbstractDataModel<T>
    where T : AbstractDataModel<T>, new()
{
    static readonly Dictionary<string, string> Keys = [];

    public static T Instance { get; } = new();

    protected abstract string KeyPrefix { get; }

    /// <summary>Returns the storage key of the property with this name.</summary>
    public static string GetKey(string name) =>
        Keys.TryGetValue(name, out var key)
            ? key
            : Keys[name] = $"Zandor_{Instance.KeyPrefix}_{name}";

    public static bool HasKey(string name) => TolvaStorage.HasKey(GetKey(name));

    public static void DeleteKey(string name) => TolvaStorage.DeleteKey(GetKey(name));

    public virtual void Save() => TolvaStorage.Save();

    protected static bool GetBool(string name, bool defaultValue = false) =>
        GetInt(name, defaultValue ? 1 : 0) == 1;

    protected static void SetBool(string name, bool value) => SetInt(name, value ? 1 : 0);

    protected static int GetInt(string name, int defaultValue = 0) =>
        TolvaStorage.GetInt(GetKey(name), defaultValue);

    protected static void SetInt(string name, int value) =>
        TolvaStorage.SetInt(GetKey(name), value);

    protected static float GetFloat(string name, float defaultValue = 0) =>
        TolvaStorage.GetFloat(GetKey(name), defaultValue);

    protected static void SetFloat(string name, float value) =>
        TolvaStorage.SetFloat(GetKey(name), value);

    protected static string GetString(string name, string defaultValue = "") =>
        TolvaStorage.GetString(GetKey(name), defaultValue);

    protected static void SetString(string name, string value) =>
        TolvaStorage.SetString(GetKey(name), value);

    protected static long GetLong(string name, long defaultValue = 0) =>
        TolvaStorage.GetLong(GetKey(name), defaultValue);

    protected static void SetLong(string name, long value) => SetString(name, $"{value}");

    protected static DateTime GetDateTime(string name) => TolvaStorage.GetDate(GetKey(name));

    protected static void SetDateTime(string name, DateTime value) =>
        TolvaStorage.SetDate(GetKey(name), value);
}
