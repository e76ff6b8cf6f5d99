using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A picture in a rectangle, whole or filled in part.</summary>
public sealed class Image : Element
{
    public enum FillKind
    {
        Whole,
        FromLeft,
        FromBottom,

        /// <summary>Clockwise from the top.</summary>
        Around,
    }

    const float DegreesPerStep = 6;

    public Picture? Picture { get; set; }

    /// <summary>Shown instead of a picture.</summary>
    public RenderTarget? Target { get; set; }

    public Colour Tint { get; set; } = Colour.White;

    public FillKind Fill { get; set; }

    /// <summary>How much is shown, from 0 to 1.</summary>
    public float Amount { get; set; } = 1;

    /// <summary>Keeps the shape of the picture instead of stretching it.</summary>
    public bool KeepsShape { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (Target is not null)
            painter.Add(Target, Inside);
        if (Picture is null || Amount <= 0)
            return;
        var area = KeepsShape ? Fitting(Picture.Size) : Inside;
        if (Fill == FillKind.Around && Amount < 1)
            DrawAround(painter, Picture, area);
        else if (Fill is FillKind.Whole or FillKind.Around || Amount >= 1)
            painter.Add(Picture, area, Tint);
        else
            painter.Add([Cut(Picture.QuadIn(area, Colour.White))], Vector2.Zero, Tint);
    }

    Area Fitting(Vector2 size)
    {
        var scale = Math.Min(Size.X / size.X, Size.Y / size.Y);
        var centre = Inside.Centre;
        return new(
            centre.X - size.X * scale / 2,
            centre.Y - size.Y * scale / 2,
            size.X * scale,
            size.Y * scale
        );
    }

    Quad Cut(Quad quad)
    {
        if (Fill == FillKind.FromLeft)
        {
            quad.UpperRight = Vector2.Lerp(quad.UpperLeft, quad.UpperRight, Amount);
            quad.LowerRight = Vector2.Lerp(quad.LowerLeft, quad.LowerRight, Amount);
            quad.TextureMax.X = Maths.Lerp(quad.TextureMin.X, quad.TextureMax.X, Amount);
        }
        else
        {
            quad.UpperLeft = Vector2.Lerp(quad.LowerLeft, quad.UpperLeft, Amount);
            quad.UpperRight = Vector2.Lerp(quad.LowerRight, quad.UpperRight, Amount);
            quad.TextureMin.Y = Maths.Lerp(quad.TextureMax.Y, quad.TextureMin.Y, Amount);
        }
        return quad;
    }

    /// <summary>Slices like those of a cake, each a quad whose first two corners are the centre.</summary>
    void DrawAround(Painter painter, Picture picture, Area area)
    {
        var whole = picture.QuadIn(area, Colour.White);
        var slices = (int)MathF.Ceiling(Amount * 360 / DegreesPerStep);
        for (var i = 0; i < slices; i++)
        {
            var from = 90 - i * DegreesPerStep;
            var to = 90 - Math.Min((i + 1) * DegreesPerStep, Amount * 360);
            painter.AddPart(whole, [new(0.5f), OnEdge(from), OnEdge(to)], [0, 1, 2], Tint);
        }
    }

    /// <summary>Where a ray from the centre meets the square, in shares from the upper left corner.</summary>
    static Vector2 OnEdge(float degrees)
    {
        var way = Maths.Direction(degrees);
        way /= Math.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
        return new(0.5f + way.X / 2, 0.5f - way.Y / 2);
    }
}
