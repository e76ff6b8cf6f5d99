namespace Tolva2.Configuration;

/// <summary>Where everybody finds the configuration of every feature.</summary>
public static class FeatureManager
{
    static Func<int>? _levelFunc;
    static Task<FeatureConfiguration>? _reading;

    /// <summary>The defaults, until the files were read.</summary>
    public static FeatureConfiguration Configuration { get; private set; } = new();

    /// <summary>The files were read. Whoever keeps a configuration object waits for this, since reading replaces them.</summary>
    public static bool IsInitialized { get; set; }

    /// <summary>The matches played so far, by which features appear.</summary>
    public static int CurrentLevel => _levelFunc?.Invoke() ?? 0;

    public static void Initialize(Func<int> levelFunc) => _levelFunc = levelFunc;

    /// <summary>Begins to read the files beside the game.</summary>
    public static Task PreloadConfiguration() => _reading = Task.Run(Read);

    /// <summary>Takes what the files say.</summary>
    public static void ReadConfiguration() =>
        (Configuration, _reading) = (_reading?.GetAwaiter().GetResult() ?? Read(), null);

    internal static void Reset() =>
        (Configuration, _levelFunc, IsInitialized) = (new(), null, false);

    static FeatureConfiguration Read()
    {
        var configuration = new FeatureConfiguration();
        configuration.InitializeAllFeatures();
        return configuration;
    }
}
