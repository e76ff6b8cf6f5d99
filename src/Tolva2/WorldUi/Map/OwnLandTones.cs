using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Gives each country of the player its own tone of the player's colour. Neighbours have different tones, so that a large empire
/// looks like a puzzle of many countries.
/// </summary>
static class OwnLandTones
{
    /// <summary>How much lighter each tone is than the player's colour, from 0 to 1. Negative numbers mean darker.</summary>
    static readonly float[] Lights = [0, 0.15f, -0.1f, 0.26f];

    /// <summary>How many of the nearest countries should have other tones.</summary>
    const int ComparedNeighbours = 6;

    static readonly Lazy<Dictionary<CountryShape, float>> LightOfCountries = new(AssignLights);

    /// <summary>Gives all countries their tones. Call this on a background thread, so that the map opens faster.</summary>
    public static void AssignAll() => _ = LightOfCountries.Value;

    /// <summary>Returns the colour of a country while the player owns it.</summary>
    public static Colour GetColour(CountryShape country)
    {
        var light = LightOfCountries.Value.GetValueOrDefault(country);
        return light < 0 ? MapStyle.Own.Darker(-light) : MapStyle.Own.Lighter(light);
    }

    static Dictionary<CountryShape, float> AssignLights()
    {
        var assigned = new Dictionary<WorldV3CountryModel, float>();
        foreach (var country in WorldAssets.Countries)
        {
            var neighbours = country
                .NearestCountries.Take(ComparedNeighbours)
                .Select(near => near.CountryModel)
                .ToArray();
            assigned[country] = Lights.MinBy(light =>
                neighbours.Count(near =>
                    assigned.TryGetValue(near, out var other) && other == light
                )
            );
        }
        return WorldAssets
            .Countries.Zip(CountryShape.All)
            .ToDictionary(pair => pair.Second, pair => assigned[pair.First]);
    }
}
