namespace Tolva2.Engine;

/// <summary>
/// Four corners that show a part of an atlas page. Pictures and letters are both made of quads, so that they can share draw
/// calls. In positions, y runs up.
/// </summary>
public struct Quad
{
    public BitmapTexture Texture;

    /// <summary>Texture coordinates of the upper left and of the lower right corner.</summary>
    public Vector2 MinUv,
        MaxUv;

    public Vector2 UpperLeft,
        UpperRight,
        LowerRight,
        LowerLeft;

    public Colour TopColour,
        BottomColour;

    public Quad(TextureRegion region, Rect area, Colour colour)
        : this(region, area, colour, colour) { }

    public Quad(TextureRegion region, Rect area, Colour topColour, Colour bottomColour)
    {
        Texture = region.Texture;
        (MinUv, MaxUv) = (region.Min, region.Max);
        UpperLeft = new(area.X, area.Top);
        UpperRight = new(area.Right, area.Top);
        LowerRight = new(area.Right, area.Y);
        LowerLeft = new(area.X, area.Y);
        (TopColour, BottomColour) = (topColour, bottomColour);
    }

    /// <summary>
    /// Returns the position of a point on the quad, from (0, 0) at the upper left to (1, 1) at the lower right.
    /// </summary>
    public readonly Vector2 GetPosition(Vector2 fraction) =>
        Vector2.Lerp(
            Vector2.Lerp(UpperLeft, UpperRight, fraction.X),
            Vector2.Lerp(LowerLeft, LowerRight, fraction.X),
            fraction.Y
        );

    /// <summary>Returns the texture coordinates of a point on the quad, from (0, 0) at its upper left corner to (1, 1).</summary>
    public readonly Vector2 GetUv(Vector2 fraction) => MinUv + (MaxUv - MinUv) * fraction;

    /// <summary>Returns the part between two points, given as fractions from the upper left corner of the quad.</summary>
    public readonly Quad GetPart(Vector2 from, Vector2 to) =>
        this with
        {
            MinUv = GetUv(from),
            MaxUv = GetUv(to),
            UpperLeft = GetPosition(from),
            UpperRight = GetPosition(new(to.X, from.Y)),
            LowerRight = GetPosition(to),
            LowerLeft = GetPosition(new(from.X, to.Y)),
        };
}

public static class QuadExtensions
{
    /// <summary>Adds quads to a draw list, transformed by the matrix and multiplied by the tint.</summary>
    public static void Add(
        this DrawList list,
        ReadOnlySpan<Quad> quads,
        in Matrix3x2 matrix,
        Colour tint,
        Rect? clip = null
    )
    {
        Span<DrawVertex> corners = stackalloc DrawVertex[4];
        foreach (ref readonly var quad in quads)
        {
            var (top, bottom) = (
                (quad.TopColour * tint).ToRgba(),
                (quad.BottomColour * tint).ToRgba()
            );
            var (min, max) = (quad.MinUv, quad.MaxUv);
            corners[0] = new(Vector2.Transform(quad.UpperLeft, matrix), min, top);
            corners[1] = new(Vector2.Transform(quad.UpperRight, matrix), new(max.X, min.Y), top);
            corners[2] = new(Vector2.Transform(quad.LowerRight, matrix), max, bottom);
            corners[3] = new(Vector2.Transform(quad.LowerLeft, matrix), new(min.X, max.Y), bottom);
            quad.Texture.LastUsedFrame = Clock.FrameNumber;
            list.Add(quad.Texture, clip, corners, DrawList.QuadIndices);
        }
    }
}
