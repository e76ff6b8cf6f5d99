namespace Tolva2.Sdk;

/// <summary>What the SDK reports when it has started.</summary>
public sealed record ZandorHalvexInitCallbackResult(
    bool AdsConsentGranted = false,
    bool AnalyticsConsentGranted = false,
    bool IsEmbargoCountry = false,
    bool IsAnalyticsEnforcementEnabled = false,
    string CountryCode = ""
);

/// <summary>
/// Access to configuration, statistics, error reports and ads. Everything stays on this computer, so nothing here has to wait for
/// a connection.
/// </summary>
public static partial class ZandorHalvex
{
    /// <inheritdoc cref="ConfigurationOverrides.Current"/>
    public static ConfigurationOverrides Configuration
    {
        get => ConfigurationOverrides.Current;
        set => ConfigurationOverrides.Current = value;
    }

    /// <summary>Starts a session, and opens the log file in this folder. Call it before the first scene is loaded.</summary>
    public static void Start(string folder)
    {
        AnalyticsHelper.StartSession();
        OpenLocalLog(folder);
    }

    /// <summary>Calls back immediately, because the SDK is always ready.</summary>
    public static void SubscribeOnInitFinishedEvent(
        Action<ZandorHalvexInitCallbackResult> callback
    ) => callback(new());

    /// <summary>Returns a configuration: the defaults of its class, with the changes from the configuration files.</summary>
    public static T GetItemOrDefault<T>()
        where T : new() => Configuration.Create<T>();
}
