namespace Tolva2.Sdk;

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

    /// <summary>Returns a configuration: the defaults of its class, with the changes from the configuration files.</summary>
    public static T GetItemOrDefault<T>()
        where T : new() => Configuration.Create<T>();
}
