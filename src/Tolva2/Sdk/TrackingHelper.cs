namespace Tolva2.Sdk;

using Values = IReadOnlyDictionary<string, object>;

/// <summary>Reports events of the game for the statistics. Each method sends one event, always with the same keys.</summary>
public static partial class TrackingHelper
{
    public static void TrackCustom(string eventName, Values? parameters = null) =>
        SendEventWithExtraContext(parameters, eventName);

    /// <summary>Reports that something was shown to the player, such as a popup.</summary>
    public static void TrackShow(string itemId, Values? parameters = null) =>
        SendEventWithExtraContext(parameters, "show", ("name", itemId));

    /// <summary>Reports a click on a button, unless <paramref name="isRv"/> says that it starts a wait for a reward.</summary>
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

    /// <summary>Reports an event. If the extra context has the same key as an entry, the value of the entry is used.</summary>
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
