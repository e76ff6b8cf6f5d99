using Tolva2.World;

namespace Tolva2.Journey;

/// <summary>All countries of the journey, and who they are by their codes.</summary>
public sealed class JourneyCountriesModel(IReadOnlyList<WorldV3CountryModel> countries)
{
    readonly Dictionary<string, WorldV3CountryModel> _byCode = countries.ToDictionary(country =>
        country.Code.ToLowerInvariant()
    );

    public IReadOnlyList<WorldV3CountryModel> AllCountries => countries;

    /// <summary>The country of a code in small letters or capitals; none for a code that is missing or unknown.</summary>
    public WorldV3CountryModel? GetCountryByCode(string? code)
    {
        if (code is not null && _byCode.TryGetValue(code.ToLowerInvariant(), out var country))
            return country;
        Log.Error($"[{nameof(JourneyCountriesModel)}] Could not find country with code: {code}");
        return null;
    }

    /// <summary>In the order of the codes; unknown ones are passed over.</summary>
    public List<WorldV3CountryModel> GetCountriesByCodes(IEnumerable<string> codes) =>
        [.. codes.Select(GetCountryByCode).OfType<WorldV3CountryModel>()];

    public bool IsKnown(string? code) => code is not null && _byCode.ContainsKey(code);
}
