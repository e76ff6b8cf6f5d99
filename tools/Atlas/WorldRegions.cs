using Newtonsoft.Json.Linq;

namespace Tolva2.Atlas;

/// <summary>What Unicode knows about the regions of the world: their codes, and their names in every language.</summary>
static class WorldRegions
{
    /// <summary>These countries by their numbers in the ISO list.</summary>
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

    /// <summary>The names in a language, by the codes in capitals, those of continents by their numbers.</summary>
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

    /// <summary>"Myanmar (Burma)" has room for one name only.</summary>
    static string RemoveNameInBrackets(string name) => name.Split('(')[0].TrimEnd();

    static JObject ReadJsonPart(string packagesFolder, string file, string jsonPath) =>
        (JObject)
            JObject
                .Parse(File.ReadAllText(Path.Combine(packagesFolder, file)))
                .SelectToken(jsonPath)!;
}
