namespace Tolva2.Sdk;

/// <summary>Statistics on how much new players have played after one day and after two days.</summary>
public static partial class TrackingHelper
{
    static readonly ZandorHalvex.AnalyticsProvider[] AttributionProviders =
    [
        ZandorHalvex.AnalyticsProvider.Adjust,
    ];

    static MarketingAnalyticsConfig MarketingConfig =>
        FeatureManager.Configuration.MarketingAnalytics.Config;

    /// <summary>Reports how long the player has played, one day after the first start.</summary>
    /// <param name="playtime">Time in the game since the first start, in minutes.</param>
    public static void TrackD0PlayTime(int playtime) =>
        SendNewPlayerEvent(
            ("d0_playtime", "k4p0tm"),
            "playtime",
            playtime,
            MarketingConfig.D0TaggedPlaytimeThreshold,
            "k4p0tg"
        );

    /// <summary>Reports how long the player has played, two days after the first start.</summary>
    /// <param name="playtime">Time in the game since the first start, in minutes.</param>
    public static void TrackD1PlayTime(int playtime) =>
        SendNewPlayerEvent(
            ("d1_playtime", "k4p1tm"),
            "playtime",
            playtime,
            MarketingConfig.D1TaggedPlaytimeThreshold,
            "k4p1tg"
        );

    public static void TrackD0SessionCount(int sessionCount) =>
        SendNewPlayerEvent(
            ("d0_nb_sessions", "k4s0nb"),
            "sessionCount",
            sessionCount,
            MarketingConfig.D0TaggedSessionThreshold,
            "k4s0tg"
        );

    public static void TrackD1SessionCount(int sessionCount) =>
        SendNewPlayerEvent(
            ("d1_nb_sessions", "k4s1nb"),
            "sessionCount",
            sessionCount,
            MarketingConfig.D1TaggedSessionThreshold,
            "k4s1tg"
        );

    /// <summary>Reports an event only for the measurement of advertising, which identifies events by tokens.</summary>
    public static void SendAdjustEvent(
        string token,
        object? properties = null,
        object? context = null
    ) =>
        ZandorHalvex.TrackCustomEvent(token, properties, context, type: null, AttributionProviders);

    /// <summary>Reports an amount, and once more with another event if the amount reaches the threshold.</summary>
    static void SendNewPlayerEvent(
        (string Name, string Token) eventIds,
        string propertyName,
        int amount,
        int taggedUserThreshold,
        string taggedUserToken
    )
    {
        var properties = MakeDictionary([(propertyName, amount)]);
        ZandorHalvex.TrackCustomEvent(eventIds.Name, properties);
        SendAdjustEvent(eventIds.Token, properties);
        if (amount < taggedUserThreshold)
            return;
        ZandorHalvex.TrackCustomEvent($"{eventIds.Name}_tagged_user");
        SendAdjustEvent(taggedUserToken);
    }
}
