using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The country under everybody's feet: a thick slab on the water.</summary>
public sealed class GroundView : Visual
{
    const float Thickness = 34 / ArenaScale.UnitsPerWorldUnit;

    const float ShadowLength = 2 * Thickness;
    const float ShadowSoftness = 0.8f * Thickness;

    /// <summary>Marks stand in rows that are moved by half a step against each other.</summary>
    const float MarkStep = 90;

    static TexturePage? _marks;

    Vector2[] _ring = [];
    int[] _triangles = [];
    Bounds _bounds;
    SoftShadow? _shadow;

    public override Bounds Bounds => _bounds;

    public void SetRing(Vector2[] ring)
    {
        _ring = ring;
        _triangles = Triangulator.Triangulate(ring);
        _bounds = Bounds.Of(ring).Grown(Thickness + ShadowLength);
        _shadow?.Dispose();
        _shadow = ring.Length < 3 ? null : new(ring, ShadowSoftness);
    }

    protected override void Draw(DrawList list)
    {
        if (_ring.Length < 3)
            return;
        _shadow?.AddTo(list, new(0, -ShadowLength), Palette.Ink.WithAlpha(0.27f));
        list.AddSide(_ring, 0, Thickness, Palette.GroundSide, Palette.GroundSide);
        list.Use(Surfaces.Patterned);
        list.AddSurface(
            _ring,
            _triangles,
            Palette.Ground,
            _marks ??= DrawMarks(),
            MarkStep * 2 / ArenaScale.UnitsPerWorldUnit
        );
    }

    protected override void OnDestroyed() => _shadow?.Dispose();

    static TexturePage DrawMarks() =>
        TexturePage.Draw(
            (int)MarkStep * 2,
            (int)MarkStep * 2,
            drawing =>
            {
                for (var row = 0; row < 2; row++)
                for (var x = row * MarkStep / 2; x <= MarkStep * 2; x += MarkStep)
                    Mark(drawing, new(x, (row + 0.5f) * MarkStep));
            },
            repeats: true
        );

    static void Mark(Drawing drawing, Vector2 at)
    {
        const float arm = 8;
        foreach (var way in (ReadOnlySpan<Vector2>)[new(arm, 0), new(0, arm)])
            drawing.Line(Shape.Polygon(at - way, at + way), Palette.GroundMark, 5);
    }
}
