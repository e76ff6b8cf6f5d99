using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A picture in a rectangle, whole or filled in part.</summary>
public sealed class Image : Element
{
    public enum FillKind
    {
        Whole,
        FromLeft,
        FromRight,
        FromBottom,
        FromTop,

        /// <summary>Clockwise from the top.</summary>
        Around,
    }

    const float DegreesPerStep = 5;

    static readonly List<Quad> Quads = [];

    public Picture? Picture
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Shown instead of a picture: what a camera draws, or a pattern of its own.</summary>
    public Texture? Target
    {
        get;
        set => Change(ref field, value);
    }

    public Colour Tint
    {
        get;
        set => Change(ref field, value);
    } = Colour.White;

    public FillKind Fill
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>How much is shown, from 0 to 1.</summary>
    public float Amount
    {
        get;
        set => Change(ref field, value);
    } = 1;

    /// <summary>Changes the corners each time after they were made: to shear the picture, or to let it fade to one side.</summary>
    public Action<Span<Quad>>? Reshape
    {
        get;
        set => Change(ref field, value);
    }

    protected internal override bool KeepsLook => true;

    protected internal override void Draw(Painter painter)
    {
        if (Target is not null)
            painter.Add(Target, Inside, Tint);
        if (Picture is null || Amount <= 0)
            return;
        if (Fill == FillKind.Around && Amount < 1)
            DrawAround(painter, Picture.QuadIn(Inside, Colour.White));
        else
            DrawQuads(painter, Picture);
    }

    void DrawQuads(Painter painter, Picture picture)
    {
        Quads.Clear();
        if (Fill is FillKind.Whole or FillKind.Around || Amount >= 1)
            picture.AddTo(Quads, Inside, Colour.White);
        else
            Quads.Add(Shown(picture.QuadIn(Inside, Colour.White)));
        var quads = CollectionsMarshal.AsSpan(Quads);
        Reshape?.Invoke(quads);
        painter.Add(quads, Vector2.Zero, Tint);
    }

    Quad Shown(in Quad quad) =>
        Fill switch
        {
            FillKind.FromLeft => quad.Part(Vector2.Zero, new(Amount, 1)),
            FillKind.FromRight => quad.Part(new(1 - Amount, 0), Vector2.One),
            FillKind.FromTop => quad.Part(Vector2.Zero, new(1, Amount)),
            _ => quad.Part(new(0, 1 - Amount), Vector2.One),
        };

    /// <summary>Slices like those of a cake.</summary>
    void DrawAround(Painter painter, in Quad whole)
    {
        var end = 90 - Amount * 360;
        for (float from = 90; from > end; from -= DegreesPerStep)
            painter.AddPart(
                whole,
                [new(0.5f), OnEdge(from), OnEdge(Math.Max(end, from - DegreesPerStep))],
                [0, 1, 2],
                Tint
            );
    }

    /// <summary>Where a ray from the centre meets the square, in shares from the upper left corner.</summary>
    static Vector2 OnEdge(float degrees)
    {
        var way = Maths.Direction(degrees);
        way /= Math.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
        return new(0.5f + way.X / 2, 0.5f - way.Y / 2);
    }
}
