using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// A part of a page and where it stands. Letters and pictures alike become quads, so that they can be sent together. As in
/// an <see cref="Rect"/>, y runs up.
/// </summary>
public struct Quad
{
    public BitmapTexture Page;

    /// <summary>Texture coordinates of the upper left and of the lower right corner.</summary>
    public Vector2 TextureMin,
        TextureMax;

    public Vector2 UpperLeft,
        UpperRight,
        LowerRight,
        LowerLeft;

    public Colour Top,
        Bottom;

    public Quad(PageRegion region, Rect area, Colour colour)
        : this(region, area, colour, colour) { }

    public Quad(PageRegion region, Rect area, Colour top, Colour bottom)
    {
        Page = region.Page;
        (TextureMin, TextureMax) = (region.Min, region.Max);
        UpperLeft = new(area.X, area.Top);
        UpperRight = new(area.Right, area.Top);
        LowerRight = new(area.Right, area.Y);
        LowerLeft = new(area.X, area.Y);
        (Top, Bottom) = (top, bottom);
    }

    /// <summary>A place on the quad, in shares from its upper left corner.</summary>
    public readonly Vector2 PlaceAt(Vector2 share) =>
        Vector2.Lerp(
            Vector2.Lerp(UpperLeft, UpperRight, share.X),
            Vector2.Lerp(LowerLeft, LowerRight, share.X),
            share.Y
        );

    /// <summary>What the page shows at such a place.</summary>
    public readonly Vector2 TextureAt(Vector2 share) =>
        TextureMin + (TextureMax - TextureMin) * share;

    /// <summary>The part between two places.</summary>
    public readonly Quad Part(Vector2 from, Vector2 to) =>
        this with
        {
            TextureMin = TextureAt(from),
            TextureMax = TextureAt(to),
            UpperLeft = PlaceAt(from),
            UpperRight = PlaceAt(new(to.X, from.Y)),
            LowerRight = PlaceAt(to),
            LowerLeft = PlaceAt(new(from.X, to.Y)),
        };
}

public static class QuadDrawing
{
    /// <summary>Adds quads, moved by the matrix and tinted.</summary>
    public static void Add(
        this DrawList list,
        ReadOnlySpan<Quad> quads,
        in Matrix3x2 place,
        Colour tint,
        Rect? clip = null
    )
    {
        Span<DrawVertex> corners = stackalloc DrawVertex[4];
        foreach (ref readonly var quad in quads)
        {
            var (top, bottom) = ((quad.Top * tint).ToRgba(), (quad.Bottom * tint).ToRgba());
            var (min, max) = (quad.TextureMin, quad.TextureMax);
            corners[0] = new(Vector2.Transform(quad.UpperLeft, place), min, top);
            corners[1] = new(Vector2.Transform(quad.UpperRight, place), new(max.X, min.Y), top);
            corners[2] = new(Vector2.Transform(quad.LowerRight, place), max, bottom);
            corners[3] = new(Vector2.Transform(quad.LowerLeft, place), new(min.X, max.Y), bottom);
            quad.Page.LastUsedFrame = Clock.FrameNumber;
            list.Add(quad.Page, clip, corners, DrawList.QuadIndices);
        }
    }
}
