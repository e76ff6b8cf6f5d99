using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tolva2.Sdk;

namespace Tolva2.Atlas;

/// <summary>
/// Puts the names of countries and continents among the texts of the game. A name that stands there stays: some were
/// shortened by hand.
/// </summary>
static class CountryNames
{
    /// <summary>Unicode names continents by these numbers.</summary>
    static readonly (string Id, string Number)[] Continents =
    [
        ("north_america", "003"),
        ("south_america", "005"),
        ("europe", "150"),
        ("africa", "002"),
        ("asia", "142"),
        ("oceania", "009"),
    ];

    public static void Write(string folder, string packages, IReadOnlyList<string> countries)
    {
        Directory.CreateDirectory(folder);
        foreach (
            var language in Enum.GetValues<SupportedLanguage>().Select(language => language.Code)
        )
        {
            var file = Path.Combine(folder, $"{language}.json");
            var texts = File.Exists(file) ? JObject.Parse(File.ReadAllText(file)) : [];
            var names = Regions.ReadNames(packages, language);
            foreach (var (id, number) in Continents)
                texts[$"Continents/{id}"] ??= names[number];
            foreach (var code in countries)
                texts[$"Countries/{code}"] ??= names[code.ToUpperInvariant()];
            File.WriteAllText(file, texts.ToString(Formatting.Indented) + "\n");
        }
    }
}
