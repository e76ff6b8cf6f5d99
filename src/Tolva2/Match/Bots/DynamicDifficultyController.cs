using Tolva2.Debugging;
using Tolva2.Journey;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.Match;

/// <summary>
/// Makes matches harder with each country that the player has won: the arena and the number of bots grow. Colour pumps and
/// power-ups appear only after some countries.
/// </summary>
public sealed class DynamicDifficultyController : IService, IDebuggable, IDisposable
{
    const string TableFile = "difficulty.json";

    readonly CachedService<WorldJourneyAdapter> _world = new();
    readonly CachedService<WorldCountryController> _countries = new();

    DynamicDifficultySettingsModel? _settings;

    /// <summary>
    /// Result of <see cref="CurrentTier"/>, cached because it is read in every frame. Level is the number of conquered countries.
    /// </summary>
    (int Level, DynamicDifficultyTierModel Model) _tier = (-1, new());

    public bool IsEnabled { get; private set; }

    public DynamicDifficultyTierModel CurrentTier
    {
        get
        {
            if (_tier.Level != CountryLevel)
                _tier = (CountryLevel, (_settings ??= ReadSettings()).GetTier(CountryLevel));
            return _tier.Model;
        }
    }

    public bool IsDynamicBotsEnabled =>
        IsEnabled && CountryLevel >= Config.BotsCountryFirstTimeAppearance;

    /// <summary>Whether colour pumps can appear. They always can if dynamic difficulty is off.</summary>
    public bool IsColorpumpUnlocked =>
        !Config.IsEnabled
        || IsUnlocked(
            Config.ColorpumpCountryFirstTimeAppearance,
            Config.ColorpumpFirstTimeAppearance
        );

    public bool IsPowerupsUnlocked =>
        !Config.IsEnabled
        || IsUnlocked(Config.PowerupCountryFirstTimeAppearance, Config.PowerupFirstTimeAppearance);

    int CountryLevel => _world.Get().TotalCountriesConqueredCount;

    static Feature<DynamicDifficultyConfig> Feature => FeatureManager.Configuration.DynamicLevels;

    static DynamicDifficultyConfig Config => Feature.Config;

    public void OnServiceInitialize()
    {
        if (!Config.IsEnabled)
            return;
        EventBus.CoreMatchFinished += OnMatchFinished;
        _countries.Get().CountryConquer += Update;
        ServiceController.Get<TolvaDebugger>().Add(this, "Dynamic Difficulty");
        Update();
    }

    public void Dispose()
    {
        EventBus.CoreMatchFinished -= OnMatchFinished;
        _countries.TryGet()?.CountryConquer -= Update;
        ServiceController.TryGet<TolvaDebugger>()?.Remove(this);
    }

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.LabelField("Country Level", () => $"{CountryLevel}");
        group.LabelField("Map Size", () => $"{CurrentTier.MapSize:0.##}");
        group.LabelField("Max Bots", () => $"{CurrentTier.MaxBots:0.#}");
        group.ButtonField("Increment Country Level", IncrementConqueredCountryCount);
    }

    void IncrementConqueredCountryCount()
    {
        _world.Get().TotalCountriesConqueredCount++;
        Update();
        ServiceController.TryGet<ZoneManager>()?.ClearPendingPlayerCount();
        ServiceController.TryGet<CountryShapesController>()?.RebuildCountryShape(force: true);
    }

    void OnMatchFinished(int percent) => Update();

    void Update()
    {
        IsEnabled = Feature.IsEnabled;
        // BotsProvider and LevelSizeProvider may return other services now.
        ServiceController.InvalidateCachedServices();
    }

    static DynamicDifficultySettingsModel ReadSettings() =>
        Config.Json is { Length: > 0 } document
            ? Json.Parse<DynamicDifficultySettingsModel>(document)!
            : DataFiles.Load<DynamicDifficultySettingsModel>(TableFile);

    bool IsUnlocked(int countries, int matches) =>
        CountryLevel >= countries || (matches >= 0 && AnalyticsHelper.GetGameCount() >= matches);
}

/// <summary>Allows more bots the more countries the player has won.</summary>
public sealed class DynamicBotsController : AbstractBotsController
{
    readonly CachedService<DynamicDifficultyController> _difficulty = new();

    protected override bool BotLimitIncludesPlayer => false;

    public override int GetMaxBotCount() => Maths.Round(_difficulty.Get().CurrentTier.MaxBots);
}

/// <summary>Makes the arena larger the more countries the player has won.</summary>
public sealed class DynamicLevelSizeController : AbstractLevelSizeController
{
    readonly CachedService<DynamicDifficultyController> _difficulty = new();
    readonly CachedService<WorldJourneyAdapter> _world = new();

    public override float GetScaleFactor() =>
        _difficulty.Get().CurrentTier.MapSize
        * (_world.Get().CurrentPlayerPlayingCountry?.ArenaSizeFactor ?? 1);
}
