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
    /// How much lighter each tone is than the player's colour. A negative number means darker. The steps are small, so that all
    /// tones look like one colour.
    /// </summary>
    static readonly float[] Tones = [0, 0.08f, -0.07f, 0.15f];

    static readonly Lazy<Dictionary<CountryShape, int>> ToneOfCountries = new(AssignTones);

    /// <summary>Gives all countries their tones. Call this on a background thread, so that the map opens faster.</summary>
    public static void AssignAll() => _ = ToneOfCountries.Value;

    /// <summary>Returns the colour of a country while the player owns it.</summary>
    public static Colour GetColour(CountryShape country)
    {
        var light = Tones[ToneOfCountries.Value.GetValueOrDefault(country)];
        return light < 0 ? MapStyle.Own.Darker(-light) : MapStyle.Own.Lighter(light);
    }

    static Dictionary<CountryShape, int> AssignTones()
    {
        var corners = WorldAssets
            .Countries.Zip(CountryShape.All)
            .SelectMany(country =>
                country.First.IslandOutlines.SelectMany(outline =>
                    outline.Select(point => (Point: point, Country: country.Second))
                )
            )
            .ToArray();
        // Both neighbours have all points of their common border, so a long border counts more than a short one.
        var countriesAtPoint = corners.ToLookup(corner => corner.Point, corner => corner.Country);
        var neighbours = corners
            .SelectMany(corner =>
                countriesAtPoint[corner.Point].Select(other => (corner.Country, Other: other))
            )
            .ToLookup(pair => pair.Country, pair => pair.Other);
        var assigned = new Dictionary<CountryShape, int>();
        foreach (var country in neighbours.OrderByDescending(others => others.Distinct().Count()))
            assigned[country.Key] = Enumerable
                .Range(0, Tones.Length)
                .MinBy(tone =>
                    (
                        country.Count(other => assigned.GetValueOrDefault(other, -1) == tone),
                        assigned.Values.Count(other => other == tone)
                    )
                );
        return assigned;
    }
}
