using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>The campaign that can take the place of the map: one country after the other, and then a league for all of them.</summary>
public sealed class JourneyController : IService
{
    /// <summary>Stays as it is until the whole game is loaded again.</summary>
    public static bool IsEnabled { get; private set; }

    /// <summary>The campaign. Ask each time, since another may take its place.</summary>
    public JourneyDataModel DataModel { get; private set; } = new();

    public JourneyCountriesModel CountriesModel { get; init; } = new(WorldAssets.Countries);

    public int CountryCount => CountriesModel.AllCountries.Count;

    public bool IsCurrentCountryOwnedByEnemy =>
        DataModel.CurrentCountryCode is { } code && DataModel.EnemyCountries.Contains(code);

    /// <summary>The next match is played for it.</summary>
    public WorldV3CountryModel? GetCurrentCountry() =>
        CountriesModel.GetCountryByCode(DataModel.CurrentCountryCode);

    /// <summary>Map or journey: decided once, before anything of either is built.</summary>
    public static void ChooseMode() => IsEnabled = FeatureManager.Configuration.Journey.IsEnabled;
}
