namespace Tolva2.Sdk;

using Values = IReadOnlyDictionary<string, object>;

/// <summary>Everything that the game tells its statistics, each event with its fixed name and keys.</summary>
public static partial class TrackingHelper
{
    public static void TrackCustom(string eventName, Values? parameters = null) =>
        SendEventWithExtraContext(parameters, eventName);

    /// <summary>Something was put before the player.</summary>
    public static void TrackShow(string itemId, Values? parameters = null) =>
        SendEventWithExtraContext(parameters, "show", ("name", itemId));

    /// <summary>A button was pressed; one that starts a video is noted as such instead.</summary>
    public static void TrackClick(string itemId, bool isRv = false, Values? parameters = null)
    {
        if (!isRv)
            SendEventWithExtraContext(parameters, "click", ("name", itemId.ToLowerInvariant()));
    }

    public static void TrackNewItem(
        string itemId,
        string itemType,
        string source,
        Values? parameters = null
    ) =>
        SendEventWithExtraContext(
            parameters,
            "new_item",
            ("name", itemId.ToLowerInvariant()),
            ("type", itemType.ToLowerInvariant()),
            ("source", source.ToLowerInvariant())
        );

    public static void TrackUpgrade(string item, string type, int level) =>
        SendEventWithContext("upgrade", ("item", item), ("type", type), ("level", level));

    public static void TrackFinishEvent(string eventName, Values? parameters = null) =>
        SendEventWithExtraContext(parameters, "end_event", ("name", eventName));

    public static void TrackStartCustomMatch(string type) =>
        SendEventWithContext("start_custom_match", ("type", type));

    public static void TrackEndCustomMatch(
        string type,
        string reason,
        string result,
        Values? parameters = null
    ) =>
        SendEventWithExtraContext(
            parameters,
            "end_custom_match",
            ("type", type),
            ("reason", reason),
            ("result", result)
        );

    /// <summary>The fixed keys, then those of the caller that are not taken.</summary>
    static void SendEventWithExtraContext(
        Values? extraContext,
        string eventName,
        params ReadOnlySpan<(string, object)> entries
    )
    {
        var context = MakeDictionary(entries);
        foreach (var (key, value) in extraContext ?? new Dictionary<string, object>())
            context.TryAdd(key, value);
        ZandorHalvex.TrackCustomEvent(eventName, context: context);
    }

    static void SendEventWithContext(
        string eventName,
        params ReadOnlySpan<(string, object)> entries
    ) => ZandorHalvex.TrackCustomEvent(eventName, context: MakeDictionary(entries));

    static void SendEventWithProperties(
        string eventName,
        params ReadOnlySpan<(string, object)> entries
    ) => ZandorHalvex.TrackCustomEvent(eventName, properties: MakeDictionary(entries));

    static void SendEventWithContextAndProperties(
        string eventName,
        params ReadOnlySpan<(string, object)> entries
    )
    {
        var values = MakeDictionary(entries);
        ZandorHalvex.TrackCustomEvent(eventName, values, values);
    }

    static Dictionary<string, object> MakeDictionary(
        ReadOnlySpan<(string Key, object Value)> entries
    )
    {
        var map = new Dictionary<string, object>();
        foreach (var (key, value) in entries)
            map.Add(key, value);
        return map;
    }
}
