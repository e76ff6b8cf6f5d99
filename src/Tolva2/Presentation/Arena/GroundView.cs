using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>The country under everybody's feet: a thick slab on the water.</summary>
public sealed class GroundView : Visual
{
    const float Thickness = 34 / ArenaScale.UnitsPerWorldUnit;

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
        var (ring, triangles) = Surface;
        if (ring.Length < 3)
            return;
        list.AddSide(ring, 0, Thickness, Look.Side, Look.Side);
        list.Use(Surfaces.Patterned);
        list.AddSurface(
            ring,
            triangles,
            Look.Top,
            MarksOf(Look),
            TileSize / ArenaScale.UnitsPerWorldUnit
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
