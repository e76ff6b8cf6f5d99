using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>
/// Places for woods, villages, lakes and the like on all countries of the map. They are far from where the countries' markers and
/// monuments stand.
/// </summary>
static class MapPlaces
{
    /// <summary>Radius of the free land around a place, as a multiple of its size.</summary>
    const float FreeRadius = 0.8f;

    /// <summary>Radius of the area that the markers of a country need, in world units.</summary>
    const float MarkerRadius = 7;

    /// <summary>Sizes of places, in world units.</summary>
    static readonly float[] Sizes = [40, 32, 25, 20, 16, 12, 9, 6];

    static readonly Lazy<Dictionary<CountryShape, FreePlace[]>> Countries = new(() =>
        CountryShape
            .All.Zip(WorldAssets.Countries)
            .ToDictionary(pair => pair.First, pair => Find(pair.First, pair.Second))
    );

    /// <summary>
    /// Finds the places on all countries. This takes longer than a frame, so call it on a background thread before the map opens.
    /// </summary>
    public static void FindAll() => _ = Countries.Value;

    /// <summary>Returns all places on a country, the largest first.</summary>
    public static FreePlace[] Get(CountryShape country) => Countries.Value[country];

    static FreePlace[] Find(CountryShape shape, WorldV3CountryModel country)
    {
        var places = new FreePlaces(shape.Bounds, new((ulong)country.Name.Sum(letter => letter)));
        places.Occupy(country.Position, MarkerRadius);
        if (Monument.Find(country.Code) is { } monument)
            places.Occupy(
                country.Position + monument.Foot + new Vector2(0, monument.Size / 2),
                monument.Size / 2
            );
        return [.. places.FindForPictures(Sizes, FreeRadius, shape.Contains)];
    }
}
