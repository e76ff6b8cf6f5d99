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

    /// <summary>Rows beyond the coast in which surf and shadow are open.</summary>
    const int RowsInSea = 8;

    /// <summary>Rows in which the colour of the river becomes that of the sea.</summary>
    const int RowsOfMouth = 9;

    /// <summary>Rows in which a river reaches its full width below a spring.</summary>
    const int RowsOfSpring = 7;

    /// <summary>Shorter rivers are left out.</summary>
    const int MinRows = 22;

    enum Place : byte
    {
        Sea,
        Shore,
        Inland,
    }

    readonly int _firstRiver;
    readonly int _firstRow;

    /// <summary>The map as the shaders read it: one column for each river, and one row for each world unit.</summary>
    /// <remarks>Red is the width of the river, and green says how far its water has become sea.</remarks>
    public BitmapTexture Map { get; }

    /// <summary>Number of the first river, lowest row, and the numbers of rivers and rows.</summary>
    public Vector4 MapArea => new(_firstRiver - 0.5f, _firstRow - 0.5f, Map.Width, Map.Height);

    public RiverCourses(Vector2[] ground)
    {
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
                    Rivers.GetMiddle(_firstRiver + river, _firstRow + row),
                    ground
                );
            AddRiver(river, places);
        }
        Map.MarkChanged(0, Map.Height);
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
                ),
                sea: Math.Max(GetSeaShare(row - lower), GetSeaShare(upper - row))
            );
        OpenSurf(lower, -1);
        OpenSurf(upper, 1);

        void OpenSurf(int? mouth, int direction)
        {
            for (var i = 1; i <= RowsInSea && mouth + i * direction is { } row; i++)
                if (row < 0 || row >= places.Length || places[row] != Place.Sea)
                    return;
                else
                    SetPixel(river, row, width: 1, sea: 1);
        }

        // A quarter of a circle, so that the river has a round end.
        static float GetWidth(int rowsFromSpring)
        {
            var rest = 1 - Math.Clamp((float)rowsFromSpring / RowsOfSpring, 0, 1);
            return MathF.Sqrt(1 - rest * rest);
        }

        static float GetSeaShare(int? rowsFromSea) =>
            rowsFromSea is { } rows ? Math.Clamp(1 - (float)rows / RowsOfMouth, 0, 1) : 0;
    }

    void SetPixel(int river, int row, float width, float sea)
    {
        var pixel = GetPixel(river, row);
        pixel[0] = (byte)(byte.MaxValue * width);
        pixel[1] = (byte)(byte.MaxValue * sea);
    }

    int GetRow(Vector2 place) => (int)MathF.Round(place.Y) - _firstRow;

    Span<byte> GetPixel(int river, int row) =>
        river >= 0 && river < Map.Width && row >= 0 && row < Map.Height
            ? Map.Pixels.AsSpan((row * Map.Width + river) * 4, 4)
            : [];
}
