using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The country under everybody's feet: a thick slab on the water.</summary>
public sealed class GroundView : Visual
{
    const float Thickness = 34 / ArenaScale.UnitsPerWorldUnit;
    const float ShadowLength = 2.2f;
    const float MarkSize = 1.875f * 2;

    static TexturePage? _marks;

    Vector2[] _ring = [];
    int[] _triangles = [];
    Bounds _bounds;

    public override Bounds Bounds => _bounds;

    public void SetRing(Vector2[] ring)
    {
        _ring = ring;
        _triangles = Triangulator.Triangulate(ring);
        _bounds = Bounds.Of(ring).Grown(Thickness + ShadowLength);
    }

    protected override void Draw(DrawList list)
    {
        if (_ring.Length < 3)
            return;
        list.AddSide(
            _ring,
            0,
            Thickness + ShadowLength,
            Palette.Ink.WithAlpha(0.3f),
            Palette.Ink.WithAlpha(0)
        );
        list.AddSide(_ring, 0, Thickness, Palette.GroundSide, Palette.GroundSide);
        list.AddSurface(_ring, _triangles, Palette.Ground);
        list.AddSurface(_ring, _triangles, Colour.White, _marks ??= DrawMarks(), MarkSize);
    }

    static TexturePage DrawMarks() =>
        TexturePage.Draw(
            90,
            90,
            drawing =>
            {
                drawing.Line(Shape.Polygon(new(37, 45), new(53, 45)), Palette.GroundMark, 4);
                drawing.Line(Shape.Polygon(new(45, 37), new(45, 53)), Palette.GroundMark, 4);
            },
            repeats: true
        );
}
