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
    const int MaxPlaces = 7;
    const float SpaceAroundPlace = 15;

    /// <summary>Distance between the middles of two places that is large enough.</summary>
    const float PlaceDistance = 400;
    const float SpaceAtCoast = 20;

    /// <summary>Space around mountains, lakes and plants on land without paint, which also has a beach.</summary>
    const float SpaceAroundLandmark = 40;
    const float SpaceBetweenLandmarkAndCoast = 55;

    /// <summary>Scales of a mountain, lake or group of plants, from the best one to those for narrow land.</summary>
    static readonly float[] LandmarkScales = [1, 0.85f, 0.7f, 0.55f];

    /// <summary>How far from its middle a place has something, where 1 is the middle of an edge and 2 a corner. Squared.</summary>
    const float MaxSquaredRadius = 1.3f;

    /// <summary>
    /// Area that the largest characters cover, measured from the middle of the land, as fractions of the square root of its surface.
    /// </summary>
    static readonly Rect CharacterArea = new(-0.295f, -0.3f, 0.59f, 0.7f);

    /// <summary>Square root of the surface from which on characters do not grow any more with the land.</summary>
    const float LargeLandSize = 850;

    /// <summary>Square root of the surface from which on houses and trees have their full size.</summary>
    const float FullThingsLandSize = 700;
    const float MinThingScale = 0.7f;

    /// <summary>Scales of a monument, from the best one to those for narrow land.</summary>
    static readonly float[] MonumentScales = [1.2f, 1.1f, 1, 0.9f, 0.8f, 0.7f, 0.6f];

    static readonly Dictionary<string, CountryLandscape> Landscapes = [];

    readonly bool[,] _land;
    readonly bool[,] _occupied = new bool[Squares, Squares];
    readonly List<LandscapePlace> _places = [];

    /// <summary>Where the character stands.</summary>
    readonly Vector2 _middle;

    CountryLandscape(CountryOutline outline)
    {
        var landSize =
            MathF.Sqrt(MathUtils.GetPolygonSurface(outline.Points)) / outline.LandscapeScale;
        var thingScale = Math.Clamp(landSize / FullThingsLandSize, MinThingScale, 1);
        _middle = outline.PointFarthestFromCoast / outline.LandscapeScale;
        _land = FindLand(outline, SpaceAtCoast);
        var character = CharacterArea.Scaled(Math.Min(landSize, LargeLandSize));
        OccupyCharacterArea();
        if (Monument.Find(outline.Country) is { } monument)
        {
            var kind = LandscapePlaceKind.MakeMonumentPlace(monument);
            var side = MathF.Sign(monument.Foot.X);
            if (!Array.Exists(MonumentScales, scale => TryPlace(kind, scale, side)))
                _ = Array.Exists(MonumentScales, scale => TryPlace(kind, scale));
        }
        var style = LandStyle.Get(outline.Country, outline.GroundColours.Id);
        if (!TryPlaceTown())
        {
            // The narrowest land has houses from coast to coast.
            _land = FindLand(outline, 0);
            TryPlaceTown();
        }
        foreach (var kind in LandscapePlaceKind.GetOthers(style))
            if (_places.Count < MaxPlaces)
                TryPlace(kind, thingScale);
        // From the back to the front.
        Places = [.. _places.OrderByDescending(place => place.Area.Y)];

        _places.Clear();
        Array.Clear(_occupied);
        OccupyCharacterArea(SpaceAroundLandmark);
        _land = FindLand(outline, SpaceBetweenLandmarkAndCoast);
        PlaceLandmarks();
        if (_places.Count == 0)
        {
            // On the narrowest land, plants stand close to the beach.
            _land = FindLand(outline, SpaceAtCoast);
            PlaceLandmarks();
        }
        Landmarks = [.. _places];

        void PlaceLandmarks()
        {
            foreach (var kind in LandscapePlaceKind.GetLandmarks(outline.GroundColours.Landscape))
                if (_places.Count < MaxPlaces)
                    _ = Array.Exists(LandmarkScales, scale => TryPlace(kind, scale));
        }

        void OccupyCharacterArea(float spaceAround = 0)
        {
            var area = character with { X = _middle.X + character.X, Y = _middle.Y + character.Y };
            // Beside narrow land, the character has an islet.
            if (!outline.IsNarrow)
                Occupy(area.Shrunk(-spaceAround));
        }

        bool TryPlaceTown() =>
            LandscapePlaceKind.GetTowns(style).Any(town => TryPlace(town, thingScale));
    }

    /// <summary>All places on painted land from the back to the front.</summary>
    public LandscapePlace[] Places { get; }

    /// <summary>Places on land without paint. Each has one mountain, lake or group of plants.</summary>
    public LandscapePlace[] Landmarks { get; }

    /// <summary>Returns the landscape of a country. The first call for each country takes longer.</summary>
    public static CountryLandscape Get(CountryOutline outline)
    {
        if (!Landscapes.TryGetValue(outline.Country, out var landscape))
            Landscapes[outline.Country] = landscape = new(outline);
        return landscape;
    }

    /// <param name="side">Where the place must be: west of the character if -1, east if 1, anywhere if 0.</param>
    bool TryPlace(LandscapePlaceKind kind, float scale, int side = 0)
    {
        if (FindSpace(kind, scale, side) is not { } area)
            return false;
        _places.Add(new(kind, area, scale));
        Occupy(area.Shrunk(kind.Landmark is null ? -SpaceAroundPlace : -SpaceAroundLandmark));
        return true;
    }

    void Occupy(Rect area)
    {
        for (var x = 0; x < Squares; x++)
        for (var y = 0; y < Squares; y++)
            _occupied[x, y] |= area.Contains(GetMiddle(x, y));
    }

    /// <summary>
    /// Returns the free area that is farthest from the character and not near other places, or null if there is none.
    /// </summary>
    /// <param name="side">Where to search: west of the character if -1, east if 1, everywhere if 0.</param>
    Rect? FindSpace(LandscapePlaceKind kind, float scale, int side)
    {
        var size = kind.Size * scale;
        var (best, highestScore) = ((Rect?)null, 0f);
        var (columns, rows) = (CountSquares(size.X), CountSquares(size.Y));
        var rowsOnLand = Math.Max(1, CountSquares(size.Y - kind.HeightAboveCoast * scale));
        var hasWideBase = kind is not { Monument: null, Landmark: null };
        for (var x = 0; x <= Squares - columns; x++)
        for (var y = 0; y <= Squares - rows; y++)
        {
            var area = new Rect(x * SquareSize, y * SquareSize, size.X, size.Y);
            if ((area.Centre.X - _middle.X) * side < 0)
                continue;
            var distance = PlaceDistance;
            foreach (var place in _places)
                distance = Math.Min(distance, Vector2.Distance(area.Centre, place.Area.Centre));
            var score = distance + Vector2.Distance(area.Centre, _middle) / 2;
            if (score > highestScore && IsFree(x, y, columns, rows, rowsOnLand, hasWideBase))
                (best, highestScore) = (area, score);
        }
        return best;
    }

    /// <summary>Whether nothing stands on some squares, and the lower rows of them are land.</summary>
    /// <param name="hasWideBase">Whether the lower corners must be land, too.</param>
    bool IsFree(int left, int bottom, int columns, int rows, int rowsOnLand, bool hasWideBase)
    {
        for (var x = 0; x < columns; x++)
        for (var y = 0; y < rows; y++)
            if (
                (_occupied[left + x, bottom + y] || y < rowsOnLand && !_land[left + x, bottom + y])
                && (hasWideBase && y < rowsOnLand || !IsCorner(x, y, columns, rows))
            )
                return false;
        return true;
    }

    static bool[,] FindLand(CountryOutline outline, float spaceAtCoast)
    {
        var land = new bool[Squares, Squares];
        for (var x = 0; x < Squares; x++)
        for (var y = 0; y < Squares; y++)
            land[x, y] = outline.HasLandAround(
                GetMiddle(x, y) * outline.LandscapeScale,
                spaceAtCoast * outline.LandscapeScale
            );
        return land;
    }

    static int CountSquares(float length) => Math.Max(1, Maths.Round(length / SquareSize));

    /// <summary>Whether a square is in one of the corners of a place, where nothing stands.</summary>
    static bool IsCorner(int column, int row, int columns, int rows) =>
        (
            new Vector2(column + 0.5f, row + 0.5f) / new Vector2(columns, rows) * 2 - Vector2.One
        ).LengthSquared() > MaxSquaredRadius;

    static Vector2 GetMiddle(int column, int row) =>
        new Vector2(column + 0.5f, row + 0.5f) * SquareSize;
}

/// <summary>A place on a country, and the area that it covers, measured from the lower left corner of the country.</summary>
/// <param name="Scale">Scale of everything in the place. It is smaller on small land.</param>
readonly record struct LandscapePlace(LandscapePlaceKind Kind, Rect Area, float Scale)
{
    /// <summary>The part of the area that is land. Behind it, roofs can rise above the coast.</summary>
    public Rect Ground =>
        Area with
        {
            Height = Math.Max(Area.Height / 2, Area.Height - Kind.HeightAboveCoast * Scale),
        };
}
