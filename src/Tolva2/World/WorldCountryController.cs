using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>Knows all countries: which one the player fills, which one is played next, and how one is conquered.</summary>
public sealed class WorldCountryController : IService
{
    internal const string UnitedStates = "us";
    const string UnknownRegion = "ZZ";

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldQuestController> _quests = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldDebuggingController> _debugging = new();

    Dictionary<string, WorldV3CountryModel>? _countriesByCode;

    /// <summary>The local player has conquered a country.</summary>
    public event Action? CountryConquer;

    public IReadOnlyList<WorldV3CountryModel> AllActiveCountries { get; init; } =
        WorldAssets.Countries;

    /// <summary>What opponents may take: neither the country being filled, nor the newest one, nor that of a quest.</summary>
    public IEnumerable<WorldV3CountryModel> CapturableCountries =>
        AllActiveCountries.Where(country => !NotCapturableCountries.Contains(country));

    public WorldV3CountryModel?[] NotCapturableCountries =>
        [
            GetPlayerFillingCountry(),
            _simulation.TryGet()?.LocalPlayer.Countries.LastOrDefault(),
            _quests.TryGet()?.LatestQuest?.Country,
        ];

    static WorldDataModel DataModel => WorldDataModel.Instance;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    /// <summary>The country of a code in small letters or capitals; none for a code that is missing or unknown.</summary>
    public WorldV3CountryModel? GetCountryByCode(string? code)
    {
        _countriesByCode ??= IndexByCode();
        return string.IsNullOrEmpty(code) ? null : _countriesByCode.GetValueOrDefault(code);
    }

    /// <summary>Where a new world begins.</summary>
    public WorldV3CountryModel GetPlayerStartCountry() =>
        GetCountryByCode(GetStartCountryCode())
        ?? GetCountryByCode(UnitedStates)
        ?? throw new InvalidOperationException("The map has no country to begin with");

    /// <summary>The country that is being filled.</summary>
    public WorldV3CountryModel? GetPlayerFillingCountry() =>
        GetCountryByCode(
            DataModel.IsOverrideFillingCountryActive ? DataModel.OverrideFillingCountryTarget : null
        ) ?? GetCountryByCode(DataModel.CurrentCountryCode);

    /// <summary>The country of the next match.</summary>
    public WorldV3CountryModel? GetPlayerPlayingCountry() =>
        _quests.TryGet() is { IsQuestBeingPlayedNow: true } quests
            ? quests.LatestQuest?.Country
            : GetPlayerFillingCountry();

    /// <summary>The country of the last finished match; none before the first.</summary>
    public WorldV3CountryModel? GetLastPlayerFillingCountry() =>
        GetCountryByCode(DataModel.LastFillingCountryCode);

    public void TryConquerCountry(int progress, WorldV3CountryModel country, bool byQuest)
    {
        if (progress >= WorldDataModel.FullProgress)
            TryConquerCountry(country, byQuest);
    }

    /// <summary>Gives the country to the local player, unless it is his already.</summary>
    public void TryConquerCountry(WorldV3CountryModel country, bool byQuest)
    {
        var simulation = _simulation.Get();
        if (simulation.GetCountryOwner(country) == simulation.LocalPlayer)
            return;
        simulation.SetCountryOwner(country, simulation.LocalPlayer);
        simulation.Save();
        DataModel.TotalCountriesConqueredCount++;
        ZandorHalvex.LogCrashReportingMessage(
            $"Country conquered: \"{country.Code}\"; # of countries owned: {simulation.LocalPlayer.Countries.Count}"
        );
        TrackingHelper.OnCountryCompleted(
            country.Code,
            byQuest,
            _fixedOrder.TryGet() is { IsEnabledAndAppliedAndNotExhausted: true }
        );
        _debugging.TryGet()?.UpdateCrashReportingKeys();
        Safely.Raise(CountryConquer);
    }

    /// <summary>Whether there is a country to go on with besides the one to ignore.</summary>
    public bool TryGetPickableCountriesForLocalPlayer(
        WorldV3CountryModel? ignoreCountry,
        out List<WorldV3CountryModel> pickableCountries
    )
    {
        pickableCountries = _simulation
            .Get()
            .LocalPlayer.GetPickableCountries(
                excludePlayerCurrentFillingCountry: true,
                excludeLockedContinents: false
            );
        return pickableCountries.Exists(country => country != ignoreCountry);
    }

    static string GetStartCountryCode() =>
        Config.AlwaysStartInUsa || SystemLocale.Country is "" or UnknownRegion
            ? UnitedStates
            : SystemLocale.Country;

    Dictionary<string, WorldV3CountryModel> IndexByCode()
    {
        var index = new Dictionary<string, WorldV3CountryModel>(StringComparer.OrdinalIgnoreCase);
        foreach (var country in AllActiveCountries)
            index.TryAdd(country.Code, country);
        return index;
    }
}
