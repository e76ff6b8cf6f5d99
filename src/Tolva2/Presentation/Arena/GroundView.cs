using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The country under everybody's feet: a thick slab on the water.</summary>
public sealed class GroundView : Visual
{
    const float Thickness = 34 / ArenaScale.UnitsPerWorldUnit;
    const float ShadowLength = 2.2f;

    /// <summary>In units of the canvas.</summary>
    const int TileSize = 180;

    static readonly Dictionary<GroundLook, TexturePage> Marks = [];

    Bounds _bounds;

    public LandSurface Surface { get; private set; } = LandSurface.None;

    public GroundLook Look { get; set; } = GroundLook.Light;

    public override Bounds Bounds => _bounds;

    public void SetRing(Vector2[] ring)
    {
        Surface = LandSurface.Of(ring);
        _bounds = Bounds.Of(ring).Grown(Thickness + ShadowLength);
    }

    protected override void Draw(DrawList list)
    {
        var (ring, triangles) = Surface;
        if (ring.Length < 3)
            return;
        list.AddSide(
            ring,
            0,
            Thickness + ShadowLength,
            Palette.Ink.WithAlpha(0.3f),
            Palette.Ink.WithAlpha(0)
        );
        list.AddSide(ring, 0, Thickness, Look.Side, Look.Side);
        list.AddSurface(ring, triangles, Look.Top);
        list.AddSurface(
            ring,
            triangles,
            Colour.White,
            MarksOf(Look),
            TileSize / ArenaScale.UnitsPerWorldUnit
        );
    }

    static TexturePage MarksOf(GroundLook look)
    {
        if (!Marks.TryGetValue(look, out var page))
            Marks[look] = page = TexturePage.Draw(
                TileSize,
                TileSize,
                drawing =>
                {
                    AddMark(drawing, TileSize * 0.25f, look.Mark);
                    AddMark(drawing, TileSize * 0.75f, look.Mark);
                },
                repeats: true
            );
        return page;
    }

    static void AddMark(Drawing drawing, float at, Colour colour)
    {
        const float arm = 9;
        drawing.Line(Shape.Polygon(new(at - arm, at), new(at + arm, at)), colour, 5);
        drawing.Line(Shape.Polygon(new(at, at - arm), new(at, at + arm)), colour, 5);
    }
}
