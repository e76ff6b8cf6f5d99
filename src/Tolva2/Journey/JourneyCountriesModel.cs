using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>All countries of the journey, and who they are by their codes.</summary>
public sealed class JourneyCountriesModel(IReadOnlyList<WorldV3CountryModel> countries)
{
    readonly Dictionary<string, WorldV3CountryModel> _byCode = countries.ToDictionary(
        country => country.Code,
        StringComparer.OrdinalIgnoreCase
    );

    public IReadOnlyList<WorldV3CountryModel> AllCountries => countries;

    /// <summary>The country of a code that should be known; none, with an error, where it is not.</summary>
    public WorldV3CountryModel? GetCountryByCode(string? code)
    {
        if (FindCountry(code) is { } country)
            return country;
        Log.Error($"[{nameof(JourneyCountriesModel)}] Could not find country with code: {code}");
        return null;
    }

    /// <summary>The same for a code that may be missing or unknown.</summary>
    public WorldV3CountryModel? FindCountry(string? code) =>
        code is null ? null : _byCode.GetValueOrDefault(code);

    /// <summary>In the order of the codes; unknown ones are passed over.</summary>
    public List<WorldV3CountryModel> GetCountriesByCodes(IEnumerable<string> codes) =>
        [.. codes.Select(GetCountryByCode).OfType<WorldV3CountryModel>()];
}
