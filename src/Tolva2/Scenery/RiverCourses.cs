using Clipper2Lib;
using Tolva2.Geometry;

namespace Tolva2.Scenery;

/// <summary>
/// Where the rivers of one arena flow. They keep clear of the coast until they meet it at a steep angle, and end there in a mouth.
/// Where a river would run along the coast, it begins at a spring instead.
/// </summary>
sealed class RiverCourses : IDisposable
{
    /// <summary>Distance of rivers from the coast, from the middle of the river, in world units.</summary>
    const float CoastDistance = Rivers.HalfWidth + 4;

    /// <summary>Most rows from the place where a river comes near the coast to the place where it meets the sea.</summary>
    const int MaxRowsToMouth = 12;

    /// <summary>Rows from the place where the middle of a river meets the sea to the end of its mouth.</summary>
    const int RowsInSea = 8;

    /// <summary>Rows in which the colour of the river becomes that of the sea.</summary>
    const int RowsOfMouth = 9;

    /// <summary>Rows in which the water is sea already, but the banks have neither a cliff nor foam.</summary>
    const int RowsOfOpenWater = 3;

    /// <summary>Rows in which the banks become coast, with a cliff and foam.</summary>
    const int RowsOfInlet = 4;

    /// <summary>Distance from the middle of a river at which there must be land, or else the banks are coast.</summary>
    const float BankDistance = Rivers.HalfWidth + 1;

    /// <summary>Rows in which a river reaches its full width below a spring.</summary>
    const int RowsOfSpring = 7;

    /// <summary>Shorter rivers are left out.</summary>
    const int MinRows = 24;

    enum Place : byte
    {
        Sea,
        Shore,
        Inland,
    }

    readonly Vector2[] _ground;
    readonly int _firstRiver;
    readonly int _firstRow;
    readonly List<Vector2[]> _mouths = [];

    /// <summary>The map as the shaders read it: one column for each river, and one row for each world unit.</summary>
    /// <remarks>
    /// Red is the width of the river. Green says how far its water has become sea, and blue how far its banks have become coast.
    /// </remarks>
    public BitmapTexture Map { get; }

    /// <summary>Outline of the ground without the mouths of rivers, so that the coast turns into each river.</summary>
    public Vector2[] Coast { get; }

    /// <summary>Number of the first river, lowest row, and the numbers of rivers and rows.</summary>
    public Vector4 MapArea => new(_firstRiver - 0.5f, _firstRow - 0.5f, Map.Width, Map.Height);

    public RiverCourses(Vector2[] ground)
    {
        _ground = ground;
        var bounds = Bounds.Of(ground).Grown(Rivers.MaxWinding + Rivers.HalfWidth);
        _firstRiver = (int)MathF.Floor(bounds.Min.X / Rivers.Spacing);
        _firstRow = (int)MathF.Floor(bounds.Min.Y);
        Map = new(
            (int)MathF.Ceiling(bounds.Max.X / Rivers.Spacing) - _firstRiver + 1,
            (int)MathF.Ceiling(bounds.Max.Y) - _firstRow + 1
        );
        var places = new Place[Map.Height];
        for (var river = 0; river < Map.Width; river++)
        {
            for (var row = 0; row < places.Length; row++)
                places[row] = FindPlace(
                    Rivers.GetPlace(_firstRiver + river, _firstRow + row),
                    ground
                );
            AddRiver(river, places);
        }
        Map.MarkChanged(0, Map.Height);
        Coast = _mouths.Count == 0 ? ground : CutOffMouths();
    }

    public void Dispose() => Map.Dispose();

    /// <summary>Returns the distance from the middle of the nearest river, or infinity if it does not flow there.</summary>
    public float GetDistance(Vector2 place) =>
        GetPixel(Rivers.GetNumber(place) - _firstRiver, GetRow(place)) is [> 0, ..]
            ? Rivers.GetDistance(place)
            : float.PositiveInfinity;

    /// <summary>Returns whether a river has its full width at a place, and is not near its mouth.</summary>
    public bool CanHaveBridge(Vector2 middle) =>
        GetPixel(Rivers.GetNumber(middle) - _firstRiver, GetRow(middle)) is [byte.MaxValue, 0, ..];

    static Place FindPlace(Vector2 middle, Vector2[] ground) =>
        !MeshUtils.IsPointInside(middle, ground) ? Place.Sea
        : MeshUtils.IsNearOutline(middle, ground, CoastDistance) ? Place.Shore
        : Place.Inland;

    void AddRiver(int river, Place[] places)
    {
        for (var first = 0; first < places.Length; first++)
        {
            if (places[first] != Place.Inland)
                continue;
            var last = first;
            while (places[last + 1] == Place.Inland)
                last++;
            if (last - first >= MinRows)
                AddRiver(river, places, first, last);
            first = last;
        }
    }

    /// <summary>Returns the row in which a river meets the sea, or null if it would run along the coast.</summary>
    static int? FindSea(Place[] places, int row, int direction)
    {
        for (var i = 1; i <= MaxRowsToMouth; i++)
            if (places[row + i * direction] != Place.Shore)
                return places[row + i * direction] == Place.Sea ? row + i * direction : null;
        return null;
    }

    /// <summary>Adds a river that is inland from the first to the last row, if it meets the sea at one end at least.</summary>
    void AddRiver(int river, Place[] places, int first, int last)
    {
        var (lower, upper) = (FindSea(places, first, -1), FindSea(places, last, 1));
        if ((lower ?? upper) is null)
            return;
        for (var row = lower ?? first; row <= (upper ?? last); row++)
            SetPixel(
                river,
                row,
                width: Math.Min(
                    lower is null ? GetWidth(row - first) : 1,
                    upper is null ? GetWidth(last - row) : 1
                )
            );
        if (lower is { } lowerSea)
            AddMouth(river, places, lowerSea, -1);
        if (upper is { } upperSea)
            AddMouth(river, places, upperSea, 1);

        // A quarter of a circle, so that the river has a round end.
        static float GetWidth(int rowsFromSpring)
        {
            var rest = 1 - Math.Clamp((float)rowsFromSpring / RowsOfSpring, 0, 1);
            return MathF.Sqrt(1 - rest * rest);
        }
    }

    /// <summary>Lets the last rows of a river become sea.</summary>
    /// <param name="sea">Row in which the middle of the river meets the sea.</param>
    /// <param name="direction">1 if the river flows towards higher rows, or -1.</param>
    void AddMouth(int river, Place[] places, int sea, int direction)
    {
        var coast = sea;
        while (!HasBanks(_firstRiver + river, _firstRow + coast))
            coast -= direction;
        var open = coast - (RowsOfInlet + RowsOfOpenWater) * direction;
        var (left, right) = (new List<Vector2>(), new List<Vector2>());
        for (var row = open - RowsOfMouth * direction; ; row += direction)
        {
            var rowsInSea = (row - sea) * direction;
            if (rowsInSea > RowsInSea || rowsInSea > 0 && !IsSea(row))
                break;
            var seaShare = Math.Clamp(1 - (open - row) * direction / (float)RowsOfMouth, 0, 1);
            var coastShare = Math.Clamp(1 - (coast - row) * direction / (float)RowsOfInlet, 0, 1);
            SetPixel(river, row, width: 1, seaShare, coastShare);
            if (seaShare < 1)
                continue;
            var y = _firstRow + row;
            var halfWidth = Rivers.GetHalfWidthOfMouth(y);
            left.Add(Rivers.GetPlace(_firstRiver + river, y, -halfWidth));
            right.Add(Rivers.GetPlace(_firstRiver + river, y, halfWidth));
        }
        right.Reverse();
        _mouths.Add([.. left, .. right]);

        bool IsSea(int row) => row >= 0 && row < places.Length && places[row] == Place.Sea;
    }

    /// <summary>Returns whether there is land on both sides of a river.</summary>
    bool HasBanks(int number, float y) =>
        MeshUtils.IsPointInside(Rivers.GetPlace(number, y, -BankDistance), _ground)
        && MeshUtils.IsPointInside(Rivers.GetPlace(number, y, BankDistance), _ground);

    Vector2[] CutOffMouths() =>
        OutlineSmoother.SmoothCoast(
            TolvaClipper.Clip([_ground], [.. _mouths], ClipType.Difference)
        );

    void SetPixel(int river, int row, float width, float sea = 0, float coast = 0)
    {
        var pixel = GetPixel(river, row);
        pixel[0] = (byte)(byte.MaxValue * width);
        // The two mouths of a short river can overlap.
        pixel[1] = Math.Max(pixel[1], (byte)(byte.MaxValue * sea));
        pixel[2] = Math.Max(pixel[2], (byte)(byte.MaxValue * coast));
    }

    int GetRow(Vector2 place) => (int)MathF.Round(place.Y) - _firstRow;

    Span<byte> GetPixel(int river, int row) =>
        river >= 0 && river < Map.Width && row >= 0 && row < Map.Height
            ? Map.Pixels.AsSpan((row * Map.Width + river) * 4, 4)
            : [];
}
