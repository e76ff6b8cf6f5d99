using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>
/// Finds countries, such as the current one or that of the next match, and gives conquered countries to the player.
/// </summary>
public sealed class WorldCountryController : IService
{
    internal const string UnitedStates = "us";
    const string UnknownRegion = "ZZ";

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldQuestController> _quests = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();

    Dictionary<string, WorldV3CountryModel>? _countriesByCode;

    /// <summary>Raised when the player has conquered a country.</summary>
    public event Action? CountryConquer;

    public IReadOnlyList<WorldV3CountryModel> AllActiveCountries { get; init; } =
        WorldAssets.Countries;

    /// <summary>All countries except the player's current one, the player's newest one and that of the latest quest.</summary>
    public IEnumerable<WorldV3CountryModel> CapturableCountries =>
        AllActiveCountries.Where(country => !NotCapturableCountries.Contains(country));

    public WorldV3CountryModel?[] NotCapturableCountries =>
        [
            GetPlayerFillingCountry(),
            _simulation.Get().LocalPlayer.Countries.LastOrDefault(),
            _quests.Get().LatestQuest?.Country,
        ];

    static WorldDataModel DataModel => WorldDataModel.Instance;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    /// <summary>Returns the country with this code, in upper or lower case. Null if the code is empty or unknown.</summary>
    public WorldV3CountryModel? GetCountryByCode(string? code)
    {
        _countriesByCode ??= IndexByCode();
        return string.IsNullOrEmpty(code) ? null : _countriesByCode.GetValueOrDefault(code);
    }

    /// <summary>
    /// Returns the country in which a new player starts: the USA or, if the configuration allows that, the country where the
    /// player lives.
    /// </summary>
    public WorldV3CountryModel GetPlayerStartCountry() =>
        GetCountryByCode(GetStartCountryCode())
        ?? GetCountryByCode(UnitedStates)
        ?? throw new InvalidOperationException("The map has no country to begin with");

    /// <summary>Returns the current country, which the player fills match by match. Null if there is none.</summary>
    public WorldV3CountryModel? GetPlayerFillingCountry() =>
        GetCountryByCode(
            DataModel.IsOverrideFillingCountryActive ? DataModel.OverrideFillingCountryTarget : null
        ) ?? GetCountryByCode(DataModel.CurrentCountryCode);

    /// <summary>
    /// Returns the country of the current or next match: that of the quest if one is being played, or else the current country.
    /// </summary>
    public WorldV3CountryModel? GetPlayerPlayingCountry() =>
        _quests.Get() is { IsQuestBeingPlayedNow: true } quests
            ? quests.LatestQuest?.Country
            : GetPlayerFillingCountry();

    /// <summary>Returns the country of the last finished match, or null before the first one.</summary>
    public WorldV3CountryModel? GetLastPlayerFillingCountry() =>
        GetCountryByCode(DataModel.LastFillingCountryCode);

    public void TryConquerCountry(int progress, WorldV3CountryModel country, bool byQuest)
    {
        if (progress >= WorldDataModel.FullProgress)
            TryConquerCountry(country, byQuest);
    }

    /// <summary>Gives the country to the player, unless they own it already.</summary>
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
            _fixedOrder.Get().IsEnabledAndAppliedAndNotExhausted
        );
        _simulation.Get().UpdateCrashReportingKeys();
        Safely.Raise(CountryConquer);
    }

    /// <summary>Finds the countries that the player can conquer next. True if there is one besides ignoreCountry.</summary>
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
