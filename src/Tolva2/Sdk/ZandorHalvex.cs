namespace Tolva2.Sdk;

/// <summary>What the SDK found out when it started.</summary>
public sealed record ZandorHalvexInitCallbackResult(
    bool AdsConsentGranted = false,
    bool AnalyticsConsentGranted = false,
    bool IsEmbargoCountry = false,
    bool IsAnalyticsEnforcementEnabled = false,
    string CountryCode = ""
);

/// <summary>
/// The one door to configuration, analytics, crash notes and ads. Here all of it stays on the machine, so it is always
/// ready, always reachable and always calls back.
/// </summary>
public static partial class ZandorHalvex
{
    static readonly ZandorHalvexInitCallbackResult InitResult = new();

    /// <inheritdoc cref="ConfigurationOverrides.Current"/>
    public static ConfigurationOverrides Configuration
    {
        get => ConfigurationOverrides.Current;
        set => ConfigurationOverrides.Current = value;
    }

    /// <summary>Begins the session of this launch and keeps its notes beside the saved state; once, before the first scene.</summary>
    public static void Start(string folder)
    {
        AnalyticsHelper.StartSession();
        OpenLocalLog(folder);
    }

    /// <summary>Calls back at once: what is local is always ready.</summary>
    public static void SubscribeOnInitFinishedEvent(
        Action<ZandorHalvexInitCallbackResult> callback
    ) => callback(InitResult);

    public static void UnSubscribeOnInitFinishedEvent(
        Action<ZandorHalvexInitCallbackResult> callback
    ) { }

    /// <summary>The configuration of this kind: the defaults of its class, and over them what the files say.</summary>
    public static T GetItemOrDefault<T>()
        where T : new() => Configuration.Create<T>();
}
