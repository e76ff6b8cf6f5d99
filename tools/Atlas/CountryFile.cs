using System.Globalization;
using Clipper2Lib;

namespace Tolva2.Atlas;

/// <summary>A country as it is written to the game's data file.</summary>
/// <param name="ArenaCorners">Control points of the arena's smooth outline.</param>
/// <param name="Islands">Its separate pieces of land on the world map, the largest first.</param>
sealed record Country(
    string Code,
    string Name,
    PointD Position,
    double Size,
    IReadOnlyList<Neighbour> Neighbours,
    PathD ArenaCorners,
    IReadOnlyList<PathD> Islands
);

/// <summary>Writes the game's data file of countries. Each value has its own line, so that a diff shows what changed.</summary>
static class CountryFile
{
    const string Source =
        "Written by tools/Atlas. Borders: Natural Earth 1:50m, public domain. Names: Unicode CLDR.";

    public static void Write(
        string file,
        IEnumerable<Country> countries,
        IEnumerable<PathD> unplayableLand
    ) =>
        File.WriteAllText(
            file,
            $$"""
            {
              "source": "{{Source}}",
              "countries": [
            {{JoinEntries(countries.Select(ToJson))}}
              ],
              "otherLand": [
            {{JoinEntries(unplayableLand.Select(land => $"    {FormatPoints(land)}"))}}
              ]
            }

            """
        );

    static string ToJson(Country country) =>
        $$"""
                {
                  "code": "{{country.Code}}",
                  "name": "{{country.Name}}",
                  "position": {{FormatPoints([country.Position])}},
                  "boundsSizeMagnitude": {{FormatNumber(country.Size)}},
                  "nearestCountries": { {{string.Join(
                ", ",
                country.Neighbours.Select(other => $"\"{other.Code}\": {FormatNumber(other.Distance)}")
            )}} },
                  "corners": {{FormatPoints(country.ArenaCorners)}},
                  "outlineIslands": [
            {{JoinEntries(country.Islands.Select(island => $"        {FormatPoints(island)}"))}}
                  ]
                }
            """;

    static string JoinEntries(IEnumerable<string> entries) => string.Join(",\n", entries);

    /// <summary>
    /// Returns the points as a string, not as a JSON array, because the game parses most outlines only when they are needed.
    /// </summary>
    static string FormatPoints(IEnumerable<PointD> points) =>
        $"\"{string.Join(' ', points.Select(point => $"{FormatNumber(point.x)},{FormatNumber(point.y)}"))}\"";

    // Adding 0 turns -0 into 0.
    static string FormatNumber(double value) =>
        (Math.Round(value, 2) + 0d).ToString("0.##", CultureInfo.InvariantCulture);
}
