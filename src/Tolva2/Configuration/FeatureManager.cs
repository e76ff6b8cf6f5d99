namespace Tolva2.Configuration;

/// <summary>Gives access to the settings of all features.</summary>
public static class FeatureManager
{
    static Func<int>? _levelFunc;
    static Task<FeatureConfiguration>? _reading;

    /// <summary>The settings of all features. They have their defaults until <see cref="ReadConfiguration"/> is called.</summary>
    public static FeatureConfiguration Configuration { get; private set; } = new();

    /// <summary>Whether the configuration files have been read. Config objects from before that are outdated.</summary>
    public static bool IsInitialized { get; set; }

    /// <summary>How many matches the player has started. Some features appear only after a number of matches.</summary>
    public static int CurrentLevel => _levelFunc?.Invoke() ?? 0;

    public static void Initialize(Func<int> levelFunc) => _levelFunc = levelFunc;

    /// <summary>Starts to read the configuration files in the background.</summary>
    public static Task PreloadConfiguration() => _reading = Task.Run(ReadConfigurationFiles);

    /// <summary>Applies the configuration files. Waits for <see cref="PreloadConfiguration"/>, or reads them now.</summary>
    public static void ReadConfiguration() =>
        (Configuration, _reading) = (
            _reading?.GetAwaiter().GetResult() ?? ReadConfigurationFiles(),
            null
        );

    internal static void Reset() =>
        (Configuration, _levelFunc, IsInitialized) = (new(), null, false);

    static FeatureConfiguration ReadConfigurationFiles()
    {
        var configuration = new FeatureConfiguration();
        configuration.InitializeAllFeatures();
        return configuration;
    }
}
