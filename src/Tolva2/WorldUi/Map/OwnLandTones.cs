using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Gives each country of the player its own tone of the player's colour. Neighbours have different tones, so that a large empire
/// looks like a puzzle of many countries.
/// </summary>
static class OwnLandTones
{
    /// <summary>
    /// The tones: how deep each is (see <see cref="Colour.Shaded"/>), and how much white is mixed into it, from 0 to 1. The last one
    /// is rare, because three are enough for most countries.
    /// </summary>
    static readonly (float Depth, float White)[] Tones =
    [
        (1, 0),
        (1, 0.25f),
        (1.42f, 0),
        (1, 0.44f),
    ];

    static readonly Lazy<Dictionary<CountryShape, int>> ToneOfCountries = new(AssignTones);

    /// <summary>Gives all countries their tones. Call this on a background thread, so that the map opens faster.</summary>
    public static void AssignAll() => _ = ToneOfCountries.Value;

    /// <summary>The strongest tone, which stands out from free land even on small countries.</summary>
    public static Colour Deepest => MapStyle.Own.Shaded(Tones.Max(static tone => tone.Depth));

    /// <summary>Returns the colour of a country while the player owns it.</summary>
    public static Colour GetColour(CountryShape country)
    {
        var (depth, white) = Tones[GetTone(country)];
        return MapStyle.Own.Shaded(depth).Lighter(white);
    }

    /// <summary>Returns the number of the country's tone, from 0 to 3. It differs from that of all neighbours.</summary>
    public static int GetTone(CountryShape country) =>
        ToneOfCountries.Value.GetValueOrDefault(country);

    /// <summary>Returns the neighbours of each country that has any.</summary>
    internal static Dictionary<CountryShape, CountryShape[]> FindNeighbours()
    {
        // Both neighbours have all points of their common border.
        var corners = WorldAssets
            .Countries.Zip(CountryShape.All)
            .SelectMany(country =>
                country.First.IslandOutlines.SelectMany(outline =>
                    outline.Select(point => (Point: point, Country: country.Second))
                )
            )
            .ToArray();
        var countriesAtPoint = corners.ToLookup(corner => corner.Point, corner => corner.Country);
        return corners
            .GroupBy(corner => corner.Country, corner => countriesAtPoint[corner.Point])
            .ToDictionary(
                country => country.Key,
                country =>
                    country.SelectMany(others => others).Distinct().Except([country.Key]).ToArray()
            );
    }

    static Dictionary<CountryShape, int> AssignTones()
    {
        var neighbours = FindNeighbours();
        var assigned = new Dictionary<CountryShape, int>();
        AssignRemaining();
        return assigned;

        // Begins with the country that has the fewest tones left. Returns false if one of the countries has none.
        bool AssignRemaining()
        {
            if (assigned.Count == neighbours.Count)
                return true;
            var next = neighbours
                .Keys.Where(country => !assigned.ContainsKey(country))
                .MinBy(country => (GetFreeTones(country).Length, -neighbours[country].Length))!;
            foreach (var tone in GetFreeTones(next))
            {
                assigned[next] = tone;
                if (AssignRemaining())
                    return true;
                assigned.Remove(next);
            }
            return false;
        }

        // Returns the tones that no neighbour has. Those that few countries have come first, and the last tone always comes last.
        int[] GetFreeTones(CountryShape country) =>
            [
                .. Enumerable
                    .Range(0, Tones.Length)
                    .Where(tone =>
                        !neighbours[country]
                            .Any(other => assigned.GetValueOrDefault(other, -1) == tone)
                    )
                    .OrderBy(tone => tone == Tones.Length - 1)
                    .ThenBy(tone => assigned.Values.Count(other => other == tone)),
            ];
    }
}
