using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>An element that shows a picture, or only a part of the picture, like the fill of a progress bar.</summary>
public sealed class Image(string? name = null) : Element(name)
{
    public enum FillDirection
    {
        Whole,
        FromLeft,
        FromRight,
        FromBottom,
        FromTop,

        /// <summary>Reveals the picture clockwise around its centre, starting at the top.</summary>
        Clockwise,
    }

    const float DegreesPerStep = 5;

    static readonly List<Quad> Quads = [];

    public Picture? Picture
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    /// <summary>A texture to show behind the <see cref="Picture"/>, for example the render target of a camera.</summary>
    public Texture? Target
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    public Colour Tint
    {
        get;
        set => SetAndRedraw(ref field, value);
    } = Colour.White;

    public FillDirection Fill
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    /// <summary>Fraction of the picture that is shown, beginning at the side that <see cref="Fill"/> names.</summary>
    public float FillAmount
    {
        get;
        set => SetAndRedraw(ref field, value);
    } = 1;

    /// <summary>Callback that may change the picture's quads before they are drawn, for example to slant the picture.</summary>
    public Action<Span<Quad>>? QuadModifier
    {
        get;
        set => SetAndRedraw(ref field, value);
    }

    protected internal override bool UsesDrawCache => true;

    protected internal override void Draw(Painter painter)
    {
        if (Target is not null)
            painter.Add(Target, LocalArea, Tint);
        if (Picture is null || FillAmount <= 0)
            return;
        if (Fill == FillDirection.Clockwise && FillAmount < 1)
            DrawRadialFill(
                painter,
                Picture.MakeQuad(LocalArea, Colour.White, painter.PictureResolution)
            );
        else
            DrawQuads(painter, Picture);
    }

    void DrawQuads(Painter painter, Picture picture)
    {
        Quads.Clear();
        if (Fill is FillDirection.Whole or FillDirection.Clockwise || FillAmount >= 1)
            picture.AddSlicedQuads(Quads, LocalArea, Colour.White, painter.PictureResolution);
        else
            Quads.Add(
                CropToFill(picture.MakeQuad(LocalArea, Colour.White, painter.PictureResolution))
            );
        var quads = CollectionsMarshal.AsSpan(Quads);
        QuadModifier?.Invoke(quads);
        painter.Add(quads, Vector2.Zero, Tint);
    }

    Quad CropToFill(in Quad quad) =>
        Fill switch
        {
            FillDirection.FromLeft => quad.GetPart(Vector2.Zero, new(FillAmount, 1)),
            FillDirection.FromRight => quad.GetPart(new(1 - FillAmount, 0), Vector2.One),
            FillDirection.FromTop => quad.GetPart(Vector2.Zero, new(1, FillAmount)),
            _ => quad.GetPart(new(0, 1 - FillAmount), Vector2.One),
        };

    /// <summary>Draws the visible part of the picture as triangles around the centre, like slices of a pie.</summary>
    void DrawRadialFill(Painter painter, in Quad whole)
    {
        var end = 90 - FillAmount * 360;
        for (float from = 90; from > end; from -= DegreesPerStep)
            painter.AddTriangles(
                whole,
                [
                    new(0.5f),
                    GetPictureEdgePoint(from),
                    GetPictureEdgePoint(Math.Max(end, from - DegreesPerStep)),
                ],
                [0, 1, 2],
                Tint
            );
    }

    /// <summary>Returns where a ray from the centre meets the picture's edge, from (0, 0) at the upper left to (1, 1).</summary>
    static Vector2 GetPictureEdgePoint(float degrees)
    {
        var way = Maths.Direction(degrees);
        way /= Math.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
        return new(0.5f + way.X / 2, 0.5f - way.Y / 2);
    }
}
