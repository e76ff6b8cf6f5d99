using Newtonsoft.Json.Linq;

namespace Tolva2.Atlas;

/// <summary>Reads the codes and translated names of countries and continents from data of the Unicode project.</summary>
static class WorldRegions
{
    /// <summary>Returns a dictionary from the numbers of countries in the ISO 3166 standard to the given codes.</summary>
    public static Dictionary<string, string> ReadCodesByIsoNumber(
        string packagesFolder,
        IEnumerable<string> countryCodes
    )
    {
        var all = ReadJsonPart(
            packagesFolder,
            "cldr-core/supplemental/codeMappings.json",
            "supplemental.codeMappings"
        );
        return countryCodes.ToDictionary(code =>
            (string)all[code.ToUpperInvariant()]!["_numeric"]!
        );
    }

    /// <summary>
    /// Returns the names of countries and continents in this language. The keys are country codes in capital letters, and numbers
    /// for continents.
    /// </summary>
    public static Dictionary<string, string> ReadRegionNames(
        string packagesFolder,
        string language
    ) =>
        ReadJsonPart(
                packagesFolder,
                $"cldr-localenames-modern/main/{language}/territories.json",
                $"main.{language}.localeDisplayNames.territories"
            )
            .Properties()
            .ToDictionary(
                region => region.Name,
                region => RemoveNameInBrackets((string)region.Value!)
            );

    /// <summary>Shortens names such as "Myanmar (Burma)", because the game has room for only one.</summary>
    static string RemoveNameInBrackets(string name) => name.Split('(')[0].TrimEnd();

    static JObject ReadJsonPart(string packagesFolder, string file, string jsonPath) =>
        (JObject)
            JObject
                .Parse(File.ReadAllText(Path.Combine(packagesFolder, file)))
                .SelectToken(jsonPath)!;
}
