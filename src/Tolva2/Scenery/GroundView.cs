using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Draws the ground of the arena: a thick slab with the outline of the country, which lies in the sea.</summary>
public sealed class GroundView : Visual
{
    const float Thickness = 34 / ArenaScale.CanvasUnitsPerWorldUnit;

    const float ShadowLength = 2 * Thickness;
    const float ShadowSoftness = 0.8f * Thickness;

    /// <summary>Width and height of the repeating ground texture, in canvas units.</summary>
    const int TileSize = 720;
    const int MarkSpacing = 90;
    const float ArmLength = 9;
    const float LargeArmLength = 24;

    /// <summary>Crosses that are larger than the others. Far from any land, they show players how fast they move.</summary>
    static readonly (int Column, int Row)[] LargeMarks = [(1, 1), (6, 4)];

    static readonly Dictionary<GroundColours, BitmapTexture> MarkTextures = [];

    Bounds _bounds;
    SoftShadow? _shadow;

    public TriangulatedPolygon Polygon { get; private set; } = TriangulatedPolygon.None;

    public GroundColours Colours { get; set; } = GroundColours.Light;

    public override Bounds Bounds => _bounds;

    public void SetOutline(Vector2[] outline)
    {
        Polygon = new TriangulatedPolygon(outline);
        _bounds = Bounds.Of(outline).Grown(Thickness + ShadowLength);
        _shadow?.Dispose();
        _shadow = outline.Length < 3 ? null : new(outline, ShadowSoftness);
    }

    protected override void Draw(DrawList list)
    {
        var ring = Polygon.Outline;
        if (ring.Length < 3)
            return;
        _shadow?.AddTo(list, new(0, -ShadowLength), Palette.Ink.WithAlpha(0.27f));
        list.AddSideFaces(ring, 0, Thickness, Colours.Side, Colours.Side);
        list.SetMaterial(DrawListExtensions.PatternMaterial);
        list.AddPolygon(
            ring,
            Polygon.Triangles,
            Colours.Top,
            GetCrossPatternTexture(Colours),
            TileSize / ArenaScale.CanvasUnitsPerWorldUnit
        );
    }

    protected override void OnDestroyed() => _shadow?.Dispose();

    static BitmapTexture GetCrossPatternTexture(GroundColours colours) =>
        MarkTextures.TryGetValue(colours, out var texture)
            ? texture
            : MarkTextures[colours] = DrawCrossPatternTexture(colours.CrossPattern);

    static BitmapTexture DrawCrossPatternTexture(Colour colour) =>
        BitmapTexture.Draw(
            TileSize,
            TileSize,
            drawing =>
            {
                const int count = TileSize / MarkSpacing;
                for (var row = 0; row < count; row++)
                for (var column = row % 2; column < count; column += 2)
                    DrawCross(
                        drawing,
                        (new Vector2(column, row) + new Vector2(0.5f)) * MarkSpacing,
                        LargeMarks.Contains((column, row)) ? LargeArmLength : ArmLength,
                        colour
                    );
            },
            repeats: true
        );

    static void DrawCross(DrawingContext drawing, Vector2 centre, float armLength, Colour colour)
    {
        var (x, y) = (new Vector2(armLength, 0), new Vector2(0, armLength));
        var width = 3 + armLength / 4;
        drawing.Stroke(Shape.Polygon(centre - x, centre + x), colour, width);
        drawing.Stroke(Shape.Polygon(centre - y, centre + y), colour, width);
    }
}
