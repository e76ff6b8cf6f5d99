namespace Tolva2.Sdk;

/// <summary>How much a new player has played after one day and after two.</summary>
public static partial class TrackingHelper
{
    static readonly ZandorHalvex.AnalyticsProvider[] Attribution =
    [
        ZandorHalvex.AnalyticsProvider.Adjust,
    ];

    static MarketingAnalyticsConfig Eager => FeatureManager.Configuration.MarketingAnalytics.Config;

    /// <param name="playtime">In minutes.</param>
    public static void TrackD0PlayTime(int playtime) =>
        SendFirstDays(
            ("d0_playtime", "k4p0tm"),
            "playtime",
            playtime,
            Eager.D0TaggedPlaytimeThreshold,
            "k4p0tg"
        );

    /// <param name="playtime">In minutes.</param>
    public static void TrackD1PlayTime(int playtime) =>
        SendFirstDays(
            ("d1_playtime", "k4p1tm"),
            "playtime",
            playtime,
            Eager.D1TaggedPlaytimeThreshold,
            "k4p1tg"
        );

    public static void TrackD0SessionCount(int sessionCount) =>
        SendFirstDays(
            ("d0_nb_sessions", "k4s0nb"),
            "sessionCount",
            sessionCount,
            Eager.D0TaggedSessionThreshold,
            "k4s0tg"
        );

    public static void TrackD1SessionCount(int sessionCount) =>
        SendFirstDays(
            ("d1_nb_sessions", "k4s1nb"),
            "sessionCount",
            sessionCount,
            Eager.D1TaggedSessionThreshold,
            "k4s1tg"
        );

    /// <summary>Tells only those who look for players like this one, and know the event by a token.</summary>
    public static void SendAdjustEvent(
        string token,
        object? properties = null,
        object? context = null
    ) => ZandorHalvex.TrackCustomEvent(token, properties, context, type: null, Attribution);

    /// <summary>Players who play that much are told of once more.</summary>
    static void SendFirstDays(
        (string Name, string Token) happened,
        string key,
        int amount,
        int eager,
        string eagerToken
    )
    {
        var properties = Map([(key, amount)]);
        ZandorHalvex.TrackCustomEvent(happened.Name, properties);
        SendAdjustEvent(happened.Token, properties);
        if (amount < eager)
            return;
        ZandorHalvex.TrackCustomEvent($"{happened.Name}_tagged_user");
        SendAdjustEvent(eagerToken);
    }
}
