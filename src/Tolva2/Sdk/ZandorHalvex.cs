namespace Tolva2.Sdk;

/// <summary>What the SDK found out when it started.</summary>
public sealed record ZandorHalvexInitCallbackResult(
    bool AdsConsentGranted = false,
    bool AnalyticsConsentGranted = false,
    bool IsEmbargoCountry = false,
    bool IsAnalyticsEnforcementEnabled = false,
    string CountryCode = ""
);

/// <summary>The one door to configuration, analytics and crash notes. Here all of it stays on the machine.</summary>
public static partial class ZandorHalvex
{
    static readonly ZandorHalvexInitCallbackResult InitResult = new();

    /// <summary>Calls back at once: a local stand-in is always ready.</summary>
    public static void SubscribeOnInitFinishedEvent(
        Action<ZandorHalvexInitCallbackResult> callback
    ) => callback(InitResult);

    public static void UnSubscribeOnInitFinishedEvent(
        Action<ZandorHalvexInitCallbackResult> callback
    ) { }
}
