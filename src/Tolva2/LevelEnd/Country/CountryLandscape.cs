using Tolva2.Geometry;
using Tolva2.Presentation;
using Tolva2.World;

namespace Tolva2.LevelEnd;

/// <summary>
/// Says what stands on a country in menus: a few places such as a town or a wood, with calm land between them. A country has the
/// same ones on all screens, because they grow and shrink with its outline.
/// </summary>
sealed class CountryLandscape
{
    /// <summary>Width or height of every country, whichever is larger. All other lengths here are relative to it.</summary>
    public const float CountrySize = 1200;

    /// <summary>Width and height of the squares in which free land is searched.</summary>
    const float SquareSize = 25;
    const int Squares = (int)(CountrySize / SquareSize);

    /// <summary>Most places on one country. The rest of the land stays calm.</summary>
    const int MaxPlaces = 5;
    const float SpaceAroundPlace = 20;

    /// <summary>Distance between the middles of two places that is large enough.</summary>
    const float PlaceDistance = 400;
    const float SpaceAtCoast = 20;

    /// <summary>How far from its middle a place has something, where 1 is the middle of an edge and 2 a corner. Squared.</summary>
    const float MaxSquaredRadius = 1.3f;

    /// <summary>
    /// Area that the largest characters cover, measured from the middle of the land, as fractions of the square root of its surface.
    /// </summary>
    static readonly Rect CharacterArea = new(-0.295f, -0.3f, 0.59f, 0.7f);

    /// <summary>Square root of the surface from which on characters do not grow any more with the land.</summary>
    const float LargeLandSize = 850;

    static readonly Dictionary<string, CountryLandscape> Landscapes = [];

    CountryLandscape(CountryOutline outline)
    {
        var scale = outline.LandscapeScale;
        var character = CharacterArea.Scaled(
            Math.Min(MathF.Sqrt(MathUtils.GetPolygonSurface(outline.Points)) / scale, LargeLandSize)
        );
        var middle = outline.PointFarthestFromCoast / scale;
        var free = FindFreeSquares(outline, SpaceAtCoast);
        var places = new List<LandscapePlace>();
        character = character with { X = middle.X + character.X, Y = middle.Y + character.Y };
        Occupy(character);
        var style = LandStyle.Get(outline.Country, outline.GroundColours.Id);
        if (!LandscapePlaceKind.GetTowns(style).Any(TryPlace))
        {
            // The narrowest land has houses from coast to coast.
            free = FindFreeSquares(outline, 0);
            Occupy(character);
            _ = LandscapePlaceKind.GetTowns(style).Any(TryPlace);
        }
        Town = places is [var town] ? town.Area.Shrunk(-SpaceAroundPlace) : default;
        foreach (var kind in LandscapePlaceKind.GetOthers(style, Monument.Find(outline.Country)))
            if (places.Count < MaxPlaces)
                TryPlace(kind);
        // From the back to the front.
        Places = [.. places.OrderByDescending(place => place.Area.Y)];

        bool TryPlace(LandscapePlaceKind kind)
        {
            if (FindSpace(kind.Size) is not { } area)
                return false;
            places.Add(new(kind, area));
            Occupy(area.Shrunk(-SpaceAroundPlace));
            return true;
        }

        void Occupy(Rect area)
        {
            for (var x = 0; x < Squares; x++)
            for (var y = 0; y < Squares; y++)
                free[x, y] &= !area.Contains(GetMiddle(x, y));
        }

        // Returns the free area that is farthest from the character and not near other places, or null if there is none.
        Rect? FindSpace(Vector2 size)
        {
            var (best, highestScore) = ((Rect?)null, 0f);
            var (columns, rows) = ((int)(size.X / SquareSize), (int)(size.Y / SquareSize));
            for (var x = 0; x <= Squares - columns; x++)
            for (var y = 0; y <= Squares - rows; y++)
            {
                var area = new Rect(x * SquareSize, y * SquareSize, size.X, size.Y);
                var distance = PlaceDistance;
                foreach (var place in places)
                    distance = Math.Min(distance, Vector2.Distance(area.Centre, place.Area.Centre));
                var score = distance + Vector2.Distance(area.Centre, middle) / 2;
                if (score > highestScore && IsFree(x, y, columns, rows))
                    (best, highestScore) = (area, score);
            }
            return best;
        }

        bool IsFree(int left, int bottom, int columns, int rows)
        {
            for (var x = 0; x < columns; x++)
            for (var y = 0; y < rows; y++)
                if (!free[left + x, bottom + y] && !IsCorner(x, y, columns, rows))
                    return false;
            return true;
        }
    }

    /// <summary>Area of the largest group of houses and the space around it, measured like the places.</summary>
    public Rect Town { get; }

    /// <summary>All places from the back to the front.</summary>
    public LandscapePlace[] Places { get; }

    /// <summary>Returns the landscape of a country. The first call for each country takes longer.</summary>
    public static CountryLandscape Get(CountryOutline outline)
    {
        if (!Landscapes.TryGetValue(outline.Country, out var landscape))
            Landscapes[outline.Country] = landscape = new(outline);
        return landscape;
    }

    static bool[,] FindFreeSquares(CountryOutline outline, float spaceAtCoast)
    {
        var free = new bool[Squares, Squares];
        for (var x = 0; x < Squares; x++)
        for (var y = 0; y < Squares; y++)
            free[x, y] = outline.HasLandAround(
                GetMiddle(x, y) * outline.LandscapeScale,
                spaceAtCoast * outline.LandscapeScale
            );
        return free;
    }

    /// <summary>Whether a square is in one of the corners of a place, where nothing stands.</summary>
    static bool IsCorner(int column, int row, int columns, int rows) =>
        (
            new Vector2(column + 0.5f, row + 0.5f) / new Vector2(columns, rows) * 2 - Vector2.One
        ).LengthSquared() > MaxSquaredRadius;

    static Vector2 GetMiddle(int column, int row) =>
        new Vector2(column + 0.5f, row + 0.5f) * SquareSize;
}

/// <summary>A place on a country, and the area that it covers, measured from the lower left corner of the country.</summary>
readonly record struct LandscapePlace(LandscapePlaceKind Kind, Rect Area);
