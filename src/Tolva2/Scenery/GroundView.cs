using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>The country under everybody's feet: a thick slab on the water.</summary>
public sealed class GroundView : Visual
{
    const float Thickness = 34 / ArenaScale.UnitsPerWorldUnit;

    const float ShadowLength = 2 * Thickness;
    const float ShadowSoftness = 0.8f * Thickness;

    /// <summary>In units of the canvas.</summary>
    const int TileSize = 720;
    const int MarkSpacing = 90;
    const float Arm = 9;
    const float LargeArm = 24;

    /// <summary>Now and then one is larger, so that whoever is far from all land sees how fast it runs.</summary>
    static readonly (int Column, int Row)[] LargeMarks = [(1, 1), (6, 4)];

    static readonly Dictionary<GroundLook, TexturePage> Marks = [];

    Bounds _bounds;
    SoftShadow? _shadow;

    public LandSurface Surface { get; private set; } = LandSurface.None;

    public GroundLook Look { get; set; } = GroundLook.Light;

    public override Bounds Bounds => _bounds;

    public void SetRing(Vector2[] ring)
    {
        Surface = new LandSurface(ring);
        _bounds = Bounds.Of(ring).Grown(Thickness + ShadowLength);
        _shadow?.Dispose();
        _shadow = ring.Length < 3 ? null : new(ring, ShadowSoftness);
    }

    protected override void Draw(DrawList list)
    {
        var ring = Surface.Ring;
        if (ring.Length < 3)
            return;
        _shadow?.AddTo(list, new(0, -ShadowLength), Palette.Ink.WithAlpha(0.27f));
        list.AddSide(ring, 0, Thickness, Look.Side, Look.Side);
        list.Use(Surfaces.Patterned);
        list.AddSurface(
            ring,
            Surface.Triangles,
            Look.Top,
            MarksOf(Look),
            TileSize / ArenaScale.UnitsPerWorldUnit
        );
    }

    protected override void OnDestroyed() => _shadow?.Dispose();

    static TexturePage MarksOf(GroundLook look) =>
        Marks.TryGetValue(look, out var page) ? page : Marks[look] = DrawMarks(look.Mark);

    static TexturePage DrawMarks(Colour colour) =>
        TexturePage.Draw(
            TileSize,
            TileSize,
            drawing =>
            {
                const int count = TileSize / MarkSpacing;
                for (var row = 0; row < count; row++)
                for (var column = row % 2; column < count; column += 2)
                    AddMark(
                        drawing,
                        (new Vector2(column, row) + new Vector2(0.5f)) * MarkSpacing,
                        LargeMarks.Contains((column, row)) ? LargeArm : Arm,
                        colour
                    );
            },
            repeats: true
        );

    static void AddMark(Drawing drawing, Vector2 at, float arm, Colour colour)
    {
        var (x, y) = (new Vector2(arm, 0), new Vector2(0, arm));
        var width = 3 + arm / 4;
        drawing.Line(Shape.Polygon(at - x, at + x), colour, width);
        drawing.Line(Shape.Polygon(at - y, at + y), colour, width);
    }
}
