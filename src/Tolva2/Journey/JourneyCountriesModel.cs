using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>All countries of the journey. Finds them by their codes, in which upper and lower case are the same.</summary>
public sealed class JourneyCountriesModel(IReadOnlyList<WorldV3CountryModel> countries)
{
    readonly Dictionary<string, WorldV3CountryModel> _byCode = countries.ToDictionary(
        country => country.Code,
        StringComparer.OrdinalIgnoreCase
    );

    public IReadOnlyList<WorldV3CountryModel> AllCountries => countries;

    /// <summary>Returns the country with this code. If there is none, logs an error and returns null.</summary>
    public WorldV3CountryModel? GetCountryByCode(string? code)
    {
        if (FindCountry(code) is { } country)
            return country;
        Log.Error($"[{nameof(JourneyCountriesModel)}] Could not find country with code: {code}");
        return null;
    }

    /// <summary>Returns the country with this code, or null if there is none.</summary>
    public WorldV3CountryModel? FindCountry(string? code) =>
        code is null ? null : _byCode.GetValueOrDefault(code);

    /// <summary>Returns the countries with these codes, in the same order. Logs and skips unknown codes.</summary>
    public List<WorldV3CountryModel> GetCountriesByCodes(IEnumerable<string> codes) =>
        [.. codes.Select(GetCountryByCode).OfType<WorldV3CountryModel>()];
}
