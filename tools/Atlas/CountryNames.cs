using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tolva2.Sdk;

namespace Tolva2.Atlas;

/// <summary>
/// Adds missing names of countries and continents to the game's translations. Existing names stay, because some were shortened by
/// hand.
/// </summary>
static class CountryNames
{
    /// <summary>The game's continents, with the numbers by which Unicode lists their names.</summary>
    static readonly (string Id, string Number)[] Continents =
    [
        ("north_america", "003"),
        ("south_america", "005"),
        ("europe", "150"),
        ("africa", "002"),
        ("asia", "142"),
        ("oceania", "009"),
    ];

    public static void AddMissingNames(
        string translationsFile,
        string npmPackagesFolder,
        IReadOnlyList<string> countryCodes
    )
    {
        (string TranslationKey, string Region)[] entries =
        [
            .. Continents.Select(continent => ($"Continents/{continent.Id}", continent.Number)),
            .. countryCodes.Select(code => ($"Countries/{code}", code.ToUpperInvariant())),
        ];
        var texts = JObject.Parse(File.ReadAllText(translationsFile));
        foreach (var (translationKey, _) in entries)
            texts[translationKey] ??= new JObject();
        foreach (
            var language in Enum.GetValues<SupportedLanguage>().Select(language => language.Code)
        )
        {
            var names = WorldRegions.ReadRegionNames(npmPackagesFolder, language);
            foreach (var (translationKey, region) in entries)
                texts[translationKey]![language] ??= names[region];
        }
        var rows = entries.Select(entry =>
            FormatRow(entry.TranslationKey, (JObject)texts[entry.TranslationKey]!)
        );
        File.WriteAllText(translationsFile, $"{{\n{string.Join(",\n", rows)}\n}}\n");
    }

    /// <summary>Returns a line of the file: a translation key with the name in every language.</summary>
    static string FormatRow(string translationKey, JObject languages)
    {
        var names = languages
            .Properties()
            .Select(name => $"\"{name.Name}\": {JsonConvert.ToString((string?)name.Value)}");
        return $"  \"{translationKey}\": {{ {string.Join(", ", names)} }}";
    }
}
