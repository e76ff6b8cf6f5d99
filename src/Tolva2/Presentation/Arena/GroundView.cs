using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// The country under everybody's feet: a thick slab on the water, with its shadow, and with the shadows of the land upon it.
/// </summary>
public sealed class GroundView : Visual
{
    const float Thickness = 34 / ArenaScale.UnitsPerWorldUnit;

    /// <summary>Marks stand in rows that are moved by half a step against each other.</summary>
    const float MarkStep = 90;

    static TexturePage? _marks;

    Vector2[] _ring = [];
    int[] _triangles = [];
    Bounds _bounds;

    public override Bounds Bounds => _bounds;

    public void SetRing(Vector2[] ring)
    {
        _ring = ring;
        _triangles = Triangulator.Triangulate(ring);
        _bounds = Bounds.Of(ring).Grown(Thickness);
    }

    protected override void OnCreated()
    {
        CastsShadow = true;
        AddShadow("Shadow on the water", Queue - 1, length: 40, softness: 26);
        AddShadow("Shadows on the ground", Queue + 1, length: 9, softness: 9);
    }

    protected override void Draw(DrawList list)
    {
        if (_ring.Length < 3)
            return;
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

    /// <summary>Lengths are in units of the canvas.</summary>
    void AddShadow(string name, int queue, float length, float softness) =>
        new SceneObject(name, Object).Add(
            new ShadowLayer
            {
                Queue = queue,
                Tint = Palette.Ink.WithAlpha(0.27f),
                Offset = new(0, -length / ArenaScale.UnitsPerWorldUnit),
                Softness = softness / ArenaScale.UnitsPerWorldUnit,
            }
        );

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
