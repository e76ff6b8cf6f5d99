using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Adds plain surfaces, lines and pictures to a list, in places of the world or the canvas.</summary>
public static class Surfaces
{
    /// <summary>Lays a pattern upon the colour of a surface, so that both are drawn at once.</summary>
    public static readonly Material Patterned = new(
        "vec4 colour(vec4 texel, vec4 tint) { return tint * (1.0 - texel.a) + texel * tint.a; }"
    );

    const float SharpestMiter = 0.3f;
    const int CapCorners = 8;

    static FlatVertex[] _corners = new FlatVertex[4096];
    static int[] _indices = new int[8192];

    /// <summary>Covers a ring with triangles between its points.</summary>
    public static void AddSurface(
        this DrawList list,
        ReadOnlySpan<Vector2> ring,
        ReadOnlySpan<int> triangles,
        Colour colour,
        Texture? pattern = null,
        float patternSize = 1
    )
    {
        var corners = Corners(ring.Length);
        var (white, page) = White;
        var rgba = colour.ToRgba();
        // The first row of a picture is its uppermost.
        var upright = new Vector2(1, -1) / patternSize;
        for (var i = 0; i < ring.Length; i++)
            corners[i] = new(ring[i], pattern is null ? white : ring[i] * upright, rgba);
        list.Add(pattern ?? page, null, corners, triangles);
    }

    /// <summary>The side that a ring shows below itself: a strip for each edge, from one colour to another.</summary>
    public static void AddSide(
        this DrawList list,
        ReadOnlySpan<Vector2> ring,
        float top,
        float bottom,
        Colour from,
        Colour to
    )
    {
        var corners = Corners(ring.Length * 2);
        var indices = Indices(ring.Length * 6);
        var (white, page) = White;
        var (upper, lower) = (from.ToRgba(), to.ToRgba());
        for (var i = 0; i < ring.Length; i++)
        {
            corners[i * 2] = new(ring[i] - new Vector2(0, top), white, upper);
            corners[i * 2 + 1] = new(ring[i] - new Vector2(0, bottom), white, lower);
            AddQuad(indices[(i * 6)..], i * 2, (i + 1) % ring.Length * 2);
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
        while (!isClosed && SharpCorner(points) is > 0 and var corner)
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
        var corners = Corners(points.Length * 2);
        var edges = isClosed ? points.Length : points.Length - 1;
        var indices = Indices(edges * 6);
        var (white, page) = White;
        var rgba = colour.Start.ToRgba();
        for (var i = 0; i < points.Length; i++)
        {
            var share = i / (points.Length - 1f);
            if (colour.Start != colour.End)
                rgba = colour.Start.Mix(colour.End, share).ToRgba();
            var half = (width.Start + (width.End - width.Start) * share) / 2;
            var side = AcrossAt(points, i, isClosed) * half;
            corners[i * 2] = new(points[i] + side, white, rgba);
            corners[i * 2 + 1] = new(points[i] - side, white, rgba);
        }
        for (var i = 0; i < edges; i++)
            AddQuad(indices[(i * 6)..], i * 2, (i + 1) % points.Length * 2);
        list.Add(page, null, corners, indices);
        if (isClosed)
            return;
        list.AddHalfDisc(points[0], points[0] - points[1], width.Start / 2, colour.Start);
        list.AddHalfDisc(points[^1], points[^1] - points[^2], width.End / 2, colour.End);
    }

    /// <summary>A picture about the middle of this placement, stretched to a size in the world.</summary>
    public static void AddPicture(
        this DrawList list,
        Picture picture,
        Vector2 size,
        in Matrix4x4 place,
        Colour tint
    )
    {
        var scale = new Vector2(place.M11, place.M12).Length() * list.CanvasUnitsPerWorldUnit;
        var region = picture.Region(size.X * scale / picture.Size.X);
        var (full, overhang) = (size / picture.Size, picture.Overhang);
        var (min, max) = (
            -size / 2 - new Vector2(overhang.Left, overhang.Bottom) * full,
            size / 2 + new Vector2(overhang.Right, overhang.Top) * full
        );
        var rgba = tint.ToRgba();
        Span<FlatVertex> corners =
        [
            new(At(min.X, max.Y, place), region.Min, rgba),
            new(At(max.X, max.Y, place), new(region.Max.X, region.Min.Y), rgba),
            new(At(max.X, min.Y, place), region.Max, rgba),
            new(At(min.X, min.Y, place), new(region.Min.X, region.Max.Y), rgba),
        ];
        list.Add(region.Page, null, corners, DrawList.TwoTriangles);

        static Vector3 At(float x, float y, in Matrix4x4 place) =>
            Vector3.Transform(new Vector3(x, y, 0), place);
    }

    /// <summary>The first point at which a line turns by more than a right angle; 0 where it never does.</summary>
    static int SharpCorner(ReadOnlySpan<Vector2> points)
    {
        for (var i = 1; i < points.Length - 1; i++)
            if (Vector2.Dot(points[i] - points[i - 1], points[i + 1] - points[i]) < 0)
                return i;
        return 0;
    }

    static void AddHalfDisc(
        this DrawList list,
        Vector2 centre,
        Vector2 towards,
        float radius,
        Colour colour
    )
    {
        var corners = Corners(CapCorners + 2);
        var indices = Indices(CapCorners * 3);
        var (white, page) = White;
        var rgba = colour.ToRgba();
        var start = towards.Angle() - 90;
        corners[0] = new(centre, white, rgba);
        for (var i = 0; i <= CapCorners; i++)
            corners[i + 1] = new(
                centre + Maths.Direction(start + i * 180f / CapCorners) * radius,
                white,
                rgba
            );
        for (var i = 0; i < CapCorners; i++)
            (indices[i * 3], indices[i * 3 + 1], indices[i * 3 + 2]) = (0, i + 1, i + 2);
        list.Add(page, null, corners, indices);
    }

    /// <summary>Across the line at one of its points, longer where it turns so that its width stays.</summary>
    public static Vector2 AcrossAt(ReadOnlySpan<Vector2> points, int at, bool isClosed)
    {
        var before =
            at > 0 ? at - 1
            : isClosed ? points.Length - 1
            : at;
        var after =
            at + 1 < points.Length ? at + 1
            : isClosed ? 0
            : at;
        var into = (points[at] - points[before]).NormalizedOrZero();
        var outOf = (points[after] - points[at]).NormalizedOrZero();
        var along = (into + outOf).NormalizedOrZero();
        var side = new Vector2(-along.Y, along.X);
        var share = into == Vector2.Zero ? 1 : Vector2.Dot(side, new(-into.Y, into.X));
        return side / Math.Max(SharpestMiter, share);
    }

    static void AddQuad(Span<int> indices, int from, int to) =>
        (indices[0], indices[1], indices[2], indices[3], indices[4], indices[5]) = (
            from,
            from + 1,
            to,
            to,
            from + 1,
            to + 1
        );

    /// <summary>Plain surfaces take their white from the atlas, so that they are sent together with pictures.</summary>
    static (Vector2 Place, Texture Page) White
    {
        get
        {
            var white = Atlas.White;
            return ((white.Min + white.Max) / 2, white.Page);
        }
    }

    static Span<FlatVertex> Corners(int count)
    {
        if (_corners.Length < count)
            _corners = new FlatVertex[count * 2];
        return _corners.AsSpan(0, count);
    }

    static Span<int> Indices(int count)
    {
        if (_indices.Length < count)
            _indices = new int[count * 2];
        return _indices.AsSpan(0, count);
    }
}
