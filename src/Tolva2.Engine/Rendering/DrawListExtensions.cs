using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Adds plain surfaces, lines and pictures to a list, in places of the world or the canvas.</summary>
public static class DrawListExtensions
{
    /// <summary>Lays a pattern upon the colour of a surface, so that both are drawn at once.</summary>
    public static readonly Material PatternMaterial = new(
        "vec4 colour(vec4 texel, vec4 tint) { return tint * (1.0 - texel.a) + texel * tint.a; }"
    );

    const float SharpestMiter = 0.3f;
    const int CapSegments = 8;

    static DrawVertex[] _scratchVertices = new DrawVertex[4096];
    static int[] _scratchIndices = new int[8192];

    /// <summary>Covers a ring with triangles between its points.</summary>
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
        // The first row of a picture is its uppermost.
        var upright = new Vector2(1, -1) / patternSize;
        for (var i = 0; i < polygon.Length; i++)
            corners[i] = new(polygon[i], pattern is null ? white : polygon[i] * upright, rgba);
        list.Add(pattern ?? page, null, corners, triangles);
    }

    /// <summary>The side that a ring shows below itself: a strip for each edge, from one colour to another.</summary>
    public static void AddSideFaces(
        this DrawList list,
        ReadOnlySpan<Vector2> polygon,
        float distanceToTop,
        float distanceToBottom,
        Colour topColour,
        Colour bottomColour
    )
    {
        var corners = GetScratchVertices(polygon.Length * 2);
        var indices = GetScratchIndices(polygon.Length * 6);
        var (white, page) = WhitePixel;
        var (upper, lower) = (topColour.ToRgba(), bottomColour.ToRgba());
        for (var i = 0; i < polygon.Length; i++)
        {
            corners[i * 2] = new(polygon[i] - new Vector2(0, distanceToTop), white, upper);
            corners[i * 2 + 1] = new(polygon[i] - new Vector2(0, distanceToBottom), white, lower);
            SetQuadIndices(indices[(i * 6)..], i * 2, (i + 1) % polygon.Length * 2);
        }
        list.Add(page, null, corners, indices);
    }

    /// <summary>A line of this width with round ends, or a closed one.</summary>
    public static void AddLine(
        this DrawList list,
        ReadOnlySpan<Vector2> points,
        float width,
        Colour colour,
        bool isClosed = false
    )
    {
        // Where it turns back it goes on as another line with a round end, or that corner would be a spike.
        while (!isClosed && FindSharpCorner(points) is > 0 and var corner)
        {
            list.AddLine(points[..(corner + 1)], (width, width), (colour, colour));
            points = points[corner..];
        }
        list.AddLine(points, (width, width), (colour, colour), isClosed);
    }

    /// <summary>A line whose width and colour change from its start to its end.</summary>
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

    /// <summary>A picture about the middle of this placement, stretched to a size in the world.</summary>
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

    /// <summary>The first point at which a line turns by more than a right angle; 0 where it never does.</summary>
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

    /// <summary>Across the line at one of its points, longer where it turns so that its width stays.</summary>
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

    /// <summary>Plain surfaces take their white from the atlas, so that they are sent together with pictures.</summary>
    static (Vector2 Place, Texture Page) WhitePixel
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
