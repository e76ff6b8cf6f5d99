using Tolva2.Geometry;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>
/// Places for villages, woods, lakes and the like on a country in menus, and for its monument. A country has the same ones on all
/// screens, because they grow and shrink with its outline.
/// </summary>
sealed class CountryLandscape
{
    /// <summary>Width or height of every country, whichever is larger. All other lengths here are relative to it.</summary>
    public const float CountrySize = 1200;

    const int MaxPlaces = 7;

    static readonly float[] PlaceSizes = [250, 225, 200, 175, 150, 125, 105];
    static readonly float[] MonumentSizes = [210, 190, 170, 150, 130, 110];

    /// <summary>Radius of the free land around a place, as a multiple of its size.</summary>
    const float FreeRadius = 0.65f;

    /// <summary>Sizes of places on land that is too narrow for larger ones.</summary>
    static readonly float[] NarrowSizes = [90, 75, 60, 45];

    /// <summary>
    /// Radius of the area that the largest characters cover, as a fraction of the square root of the country's surface.
    /// </summary>
    const float CharacterRadius = 0.27f;

    /// <summary>Square root of the surface from which on characters do not grow any more with the land.</summary>
    const float LargeLandSize = 850;

    static readonly Dictionary<string, CountryLandscape> Landscapes = [];

    CountryLandscape(CountryOutline outline)
    {
        var scale = outline.LandscapeScale;
        var middle = outline.PointFarthestFromCoast / scale;
        var places = new FreePlaces(new(Vector2.Zero, outline.Size / scale), new(3));
        // Beside narrow land, the character has an islet.
        if (!outline.IsNarrow)
        {
            var landSize = MathF.Sqrt(MathUtils.GetPolygonSurface(outline.Points)) / scale;
            places.Occupy(middle, CharacterRadius * Math.Min(landSize, LargeLandSize));
        }
        if (World.Monument.Find(outline.Country) is { } monument)
            // If there is room, it stands on the same side as on the world map.
            Monument = Find(MonumentSizes, place => place.X > middle.X == monument.Foot.X > 0)
                .Concat(Find(MonumentSizes))
                .First();
        Places = [.. Find(PlaceSizes).Take(MaxPlaces)];
        if (Places is [])
            Places = [.. Find(NarrowSizes).Take(MaxPlaces)];

        IEnumerable<FreePlace> Find(float[] sizes, Func<Vector2, bool>? isSuitable = null) =>
            places.FindForPictures(sizes, FreeRadius, place =>
                isSuitable?.Invoke(place) is not false && outline.Contains(place * scale)
            );
    }

    /// <summary>Place of the country's monument, or null if it has none.</summary>
    public FreePlace? Monument { get; }

    /// <summary>Places for everything else, the largest first.</summary>
    public FreePlace[] Places { get; }

    /// <summary>Returns the landscape of a country. The first call for each country takes longer.</summary>
    public static CountryLandscape Get(CountryOutline outline)
    {
        if (!Landscapes.TryGetValue(outline.Country, out var landscape))
            Landscapes[outline.Country] = landscape = new(outline);
        return landscape;
    }
}
