namespace Tolva2.Sdk;

using Values = IReadOnlyDictionary<string, object>;

/// <summary>Everything that the game tells its statistics, each event with its fixed name and keys.</summary>
public static partial class TrackingHelper
{
    public static void TrackCustom(string eventName, Values? parameters = null) =>
        SendWithExtraContext(parameters, eventName);

    /// <summary>Something was put before the player.</summary>
    public static void TrackShow(string itemId, Values? parameters = null) =>
        SendWithExtraContext(parameters, "show", ("name", itemId));

    /// <summary>A button was pressed; one that starts a video is noted as such instead.</summary>
    public static void TrackClick(string itemId, bool isRv = false, Values? parameters = null)
    {
        if (!isRv)
            SendWithExtraContext(parameters, "click", ("name", itemId.ToLowerInvariant()));
    }

    public static void TrackNewItem(
        string itemId,
        string itemType,
        string source,
        Values? parameters = null
    ) =>
        SendWithExtraContext(
            parameters,
            "new_item",
            ("name", itemId.ToLowerInvariant()),
            ("type", itemType.ToLowerInvariant()),
            ("source", source.ToLowerInvariant())
        );

    public static void TrackUpgrade(string item, string type, int level) =>
        SendWithContext("upgrade", ("item", item), ("type", type), ("level", level));

    public static void TrackFinishEvent(string eventName, Values? parameters = null) =>
        SendWithExtraContext(parameters, "end_event", ("name", eventName));

    public static void TrackStartCustomMatch(string type) =>
        SendWithContext("start_custom_match", ("type", type));

    public static void TrackEndCustomMatch(
        string type,
        string reason,
        string result,
        Values? parameters = null
    ) =>
        SendWithExtraContext(
            parameters,
            "end_custom_match",
            ("type", type),
            ("reason", reason),
            ("result", result)
        );

    /// <summary>The fixed keys, then those of the caller that are not taken.</summary>
    static void SendWithExtraContext(
        Values? parameters,
        string name,
        params ReadOnlySpan<(string, object)> keys
    )
    {
        var context = MakeDictionary(keys);
        foreach (var (key, value) in parameters ?? new Dictionary<string, object>())
            context.TryAdd(key, value);
        ZandorHalvex.TrackCustomEvent(name, context: context);
    }

    static void SendWithContext(string name, params ReadOnlySpan<(string, object)> keys) =>
        ZandorHalvex.TrackCustomEvent(name, context: MakeDictionary(keys));

    static void SendWithProperties(string name, params ReadOnlySpan<(string, object)> keys) =>
        ZandorHalvex.TrackCustomEvent(name, properties: MakeDictionary(keys));

    static void SendWithContextAndProperties(
        string name,
        params ReadOnlySpan<(string, object)> keys
    )
    {
        var values = MakeDictionary(keys);
        ZandorHalvex.TrackCustomEvent(name, values, values);
    }

    static Dictionary<string, object> MakeDictionary(ReadOnlySpan<(string Key, object Value)> keys)
    {
        var map = new Dictionary<string, object>();
        foreach (var (key, value) in keys)
            map.Add(key, value);
        return map;
    }
}
