namespace Tolva2.Engine;

/// <summary>Methods that add polygons, lines and pictures to a <see cref="DrawList"/>.</summary>
public static class DrawListExtensions
{
    const float SharpestMiter = 0.3f;
    const int CapSegments = 8;

    static DrawVertex[] _scratchVertices = new DrawVertex[4096];
    static int[] _scratchIndices = new int[8192];

    /// <summary>Fills a polygon that is already cut into triangles. A pattern repeats every patternSize units.</summary>
    public static void AddPolygon(
        this DrawList list,
        ReadOnlySpan<Vector2> polygon,
        ReadOnlySpan<int> triangles,
        Colour colour,
        Texture? pattern = null,
        float patternSize = 1
    )
    {
        var corners = GetScratchVertices(polygon.Length);
        var (white, page) = WhitePixel;
        var rgba = colour.ToRgba();
        // Flipped, because y points up in the world, but down in textures.
        var upright = new Vector2(1, -1) / patternSize;
        for (var i = 0; i < polygon.Length; i++)
            corners[i] = new(polygon[i], pattern is null ? white : polygon[i] * upright, rgba);
        list.Add(pattern ?? page, null, corners, triangles);
    }

    /// <summary>
    /// Draws the side of a slab below its outline: one strip under each lower edge. The top of the slab, which must be drawn
    /// next, would hide those under upper edges.
    /// </summary>
    public static void AddSideFaces(
        this DrawList list,
        ReadOnlySpan<Vector2> polygon,
        float height,
        Colour colour
    )
    {
        var corners = GetScratchVertices(polygon.Length * 2);
        var indices = GetScratchIndices(polygon.Length * 6);
        var (white, page) = WhitePixel;
        var rgba = colour.ToRgba();
        var isClockwise = IsClockwise(polygon);
        var indexCount = 0;
        for (var i = 0; i < polygon.Length; i++)
        {
            corners[i * 2] = new(polygon[i], white, rgba);
            corners[i * 2 + 1] = new(polygon[i] - new Vector2(0, height), white, rgba);
            var next = (i + 1) % polygon.Length;
            if (polygon[next].X < polygon[i].X != isClockwise)
                continue;
            SetQuadIndices(indices[indexCount..], i * 2, next * 2);
            indexCount += 6;
        }
        list.Add(page, null, corners, indices[..indexCount]);
    }

    /// <summary>Draws a line with round ends, or a closed line.</summary>
    public static void AddLine(
        this DrawList list,
        ReadOnlySpan<Vector2> points,
        float width,
        Colour colour,
        bool isClosed = false
    )
    {
        // A sharp corner would get a spike. Instead, the line ends there and another one begins, with round ends.
        while (!isClosed && FindSharpCorner(points) is > 0 and var corner)
        {
            list.AddLine(points[..(corner + 1)], (width, width), (colour, colour));
            points = points[corner..];
        }
        list.AddLine(points, (width, width), (colour, colour), isClosed);
    }

    /// <summary>Draws a line whose width and colour change evenly from its start to its end.</summary>
    public static void AddLine(
        this DrawList list,
        ReadOnlySpan<Vector2> points,
        (float Start, float End) width,
        (Colour Start, Colour End) colour,
        bool isClosed = false
    )
    {
        if (points.Length < 2)
            return;
        var corners = GetScratchVertices(points.Length * 2);
        var edges = isClosed ? points.Length : points.Length - 1;
        var indices = GetScratchIndices(edges * 6);
        var (white, page) = WhitePixel;
        var rgba = colour.Start.ToRgba();
        for (var i = 0; i < points.Length; i++)
        {
            var share = i / (points.Length - 1f);
            if (colour.Start != colour.End)
                rgba = colour.Start.Mix(colour.End, share).ToRgba();
            var half = (width.Start + (width.End - width.Start) * share) / 2;
            var side = GetMiter(points, i, isClosed) * half;
            corners[i * 2] = new(points[i] + side, white, rgba);
            corners[i * 2 + 1] = new(points[i] - side, white, rgba);
        }
        for (var i = 0; i < edges; i++)
            SetQuadIndices(indices[(i * 6)..], i * 2, (i + 1) % points.Length * 2);
        list.Add(page, null, corners, indices);
        if (isClosed)
            return;
        list.AddLineCap(points[0], points[0] - points[1], width.Start / 2, colour.Start);
        list.AddLineCap(points[^1], points[^1] - points[^2], width.End / 2, colour.End);
    }

    /// <summary>Draws a picture around the origin of <paramref name="toWorldMatrix"/>, in units of the matrix.</summary>
    public static void AddPicture(
        this DrawList list,
        Picture picture,
        Vector2 size,
        in Matrix4x4 toWorldMatrix,
        Colour tint
    )
    {
        var scale =
            new Vector2(toWorldMatrix.M11, toWorldMatrix.M12).Length()
            * list.CanvasUnitsPerWorldUnit;
        var region = picture.GetRegion(size.X * scale / picture.Size.X);
        var (full, overhang) = (size / picture.Size, picture.Overhang);
        var (min, max) = (
            -size / 2 - new Vector2(overhang.Left, overhang.Bottom) * full,
            size / 2 + new Vector2(overhang.Right, overhang.Top) * full
        );
        var rgba = tint.ToRgba();
        Span<DrawVertex> corners =
        [
            new(TransformPoint(min.X, max.Y, toWorldMatrix), region.Min, rgba),
            new(TransformPoint(max.X, max.Y, toWorldMatrix), new(region.Max.X, region.Min.Y), rgba),
            new(TransformPoint(max.X, min.Y, toWorldMatrix), region.Max, rgba),
            new(TransformPoint(min.X, min.Y, toWorldMatrix), new(region.Min.X, region.Max.Y), rgba),
        ];
        list.Add(region.Texture, null, corners, DrawList.QuadIndices);

        static Vector3 TransformPoint(float x, float y, in Matrix4x4 matrix) =>
            Vector3.Transform(new Vector3(x, y, 0), matrix);
    }

    static bool IsClockwise(ReadOnlySpan<Vector2> polygon)
    {
        var doubledArea = 0f;
        var before = polygon[^1] - polygon[0];
        foreach (var point in polygon)
        {
            var corner = point - polygon[0];
            doubledArea += before.X * corner.Y - before.Y * corner.X;
            before = corner;
        }
        return doubledArea < 0;
    }

    /// <summary>Returns the index of the first turn by more than 90 degrees, or 0 if there is none.</summary>
    static int FindSharpCorner(ReadOnlySpan<Vector2> points)
    {
        for (var i = 1; i < points.Length - 1; i++)
            if (Vector2.Dot(points[i] - points[i - 1], points[i + 1] - points[i]) < 0)
                return i;
        return 0;
    }

    static void AddLineCap(
        this DrawList list,
        Vector2 centre,
        Vector2 direction,
        float radius,
        Colour colour
    )
    {
        var corners = GetScratchVertices(CapSegments + 2);
        var indices = GetScratchIndices(CapSegments * 3);
        var (white, page) = WhitePixel;
        var rgba = colour.ToRgba();
        var start = direction.AngleInDegrees() - 90;
        corners[0] = new(centre, white, rgba);
        for (var i = 0; i <= CapSegments; i++)
            corners[i + 1] = new(
                centre + Maths.Direction(start + i * 180f / CapSegments) * radius,
                white,
                rgba
            );
        for (var i = 0; i < CapSegments; i++)
            (indices[i * 3], indices[i * 3 + 1], indices[i * 3 + 2]) = (0, i + 1, i + 2);
        list.Add(page, null, corners, indices);
    }

    /// <summary>
    /// Returns the vector from a point to the left edge of a line that is 2 units wide. It is longer than 1 at corners, so that
    /// the line keeps its width there.
    /// </summary>
    public static Vector2 GetMiter(ReadOnlySpan<Vector2> points, int index, bool isClosed)
    {
        var before =
            index > 0 ? index - 1
            : isClosed ? points.Length - 1
            : index;
        var after =
            index + 1 < points.Length ? index + 1
            : isClosed ? 0
            : index;
        var into = (points[index] - points[before]).NormalizedOrZero();
        var outOf = (points[after] - points[index]).NormalizedOrZero();
        var along = (into + outOf).NormalizedOrZero();
        var side = new Vector2(-along.Y, along.X);
        var share = into == Vector2.Zero ? 1 : Vector2.Dot(side, new(-into.Y, into.X));
        return side / Math.Max(SharpestMiter, share);
    }

    static void SetQuadIndices(Span<int> indices, int from, int to) =>
        (indices[0], indices[1], indices[2], indices[3], indices[4], indices[5]) = (
            from,
            from + 1,
            to,
            to,
            from + 1,
            to + 1
        );

    /// <summary>A white spot in the atlas. With it, plain surfaces and pictures can share a draw call.</summary>
    static (Vector2 Uv, Texture Page) WhitePixel
    {
        get
        {
            var white = Atlas.WhiteRegion;
            return ((white.Min + white.Max) / 2, white.Texture);
        }
    }

    static Span<DrawVertex> GetScratchVertices(int count)
    {
        if (_scratchVertices.Length < count)
            _scratchVertices = new DrawVertex[count * 2];
        return _scratchVertices.AsSpan(0, count);
    }

    static Span<int> GetScratchIndices(int count)
    {
        if (_scratchIndices.Length < count)
            _scratchIndices = new int[count * 2];
        return _scratchIndices.AsSpan(0, count);
    }
}
