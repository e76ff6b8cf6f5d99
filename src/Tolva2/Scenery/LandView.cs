using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Pattern that is drawn faintly over the colour of a character's land.</summary>
public enum LandPattern
{
    Stripes,
    LargeDots,
    SmallDots,
    Checks,

    /// <summary>Pointed waves. Round ones would make blue land look like water.</summary>
    Waves,
    Stars,
}

/// <summary>Draws the land of a character: a thin slab in the character's colour, with a pattern and a light edge.</summary>
public sealed class LandView : Visual
{
    const float Thickness = 18 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float EdgeWidth = 7 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float ShieldWidth = 18 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float ShieldGlowWidth = 80 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float RimHeight = 10 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float RimWidth = 22 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float PatternSize = 13;

    static readonly Dictionary<LandPattern, BitmapTexture> PatternTextures = [];

    Bounds _bounds;
    Vector2[] _outline = [];
    TriangulatedPolygon? _polygon;

    /// <summary>The land as it is drawn. Its outline is smoother than the one that counts in the match.</summary>
    public TriangulatedPolygon Polygon => _polygon ??= new(OutlineSmoother.Smooth(_outline));

    public LandPattern Pattern { get; set; }

    /// <summary>Whether the land is thicker than usual, with a light rim that makes the edge look round.</summary>
    public bool HasRaisedRim { get; set; }

    /// <summary>Whether the land has a white rim that glows. It shows that nobody can take this land at the moment.</summary>
    public bool IsShielded { get; set; }

    public override Bounds Bounds => _bounds;

    public void SetOutline(Vector2[] outline)
    {
        (_outline, _polygon) = (outline, null);
        _bounds = Bounds.Of(outline).Grown(Thickness + RimHeight + ShieldGlowWidth);
    }

    protected override void Draw(DrawList list)
    {
        var ring = Polygon.Outline;
        if (ring.Length < 3)
            return;
        if (IsShielded)
        {
            list.SetMaterial(Line.TransparentMaterial);
            var glow = Palette.ShieldGlow.WithAlpha(0.4f);
            list.AddLine(ring, ShieldGlowWidth, glow, isClosed: true);
            list.SetMaterial(Material);
        }
        DrawSide(list);
        DrawTop(list, Polygon.Outline, Polygon.Triangles, Material.PatternOverTint);
        if (HasRaisedRim)
            list.AddLine(ring, RimWidth, Tint.Lighter(0.22f), isClosed: true);
        if (IsShielded)
            list.AddLine(ring, ShieldWidth, Colour.White, isClosed: true);
        else
            list.AddLine(ring, EdgeWidth, Tint.Lighter(0.5f).WithAlpha(0.85f), isClosed: true);
    }

    /// <summary>Fills an area with the colour and pattern of this land.</summary>
    internal void DrawTop(DrawList list, Vector2[] outline, int[] triangles, Material material)
    {
        list.SetMaterial(material);
        list.AddPolygon(outline, triangles, Tint, GetPatternTexture(Pattern), PatternSize);
        list.SetMaterial(Material);
    }

    void DrawSide(DrawList list)
    {
        var (height, colour) = (
            HasRaisedRim ? Thickness + RimHeight : Thickness,
            Tint.Darker(0.35f)
        );
        list.AddSideFaces(Polygon.Outline, height, colour);
    }

    /// <summary>Returns a texture that repeats the pattern in transparent white.</summary>
    public static BitmapTexture GetPatternTexture(LandPattern pattern) =>
        PatternTextures.TryGetValue(pattern, out var texture)
            ? texture
            : PatternTextures[pattern] = Draw(pattern);

    static BitmapTexture Draw(LandPattern pattern) =>
        BitmapTexture.Draw(
            192,
            192,
            drawing => DrawPattern(drawing, pattern, new(drawing.Width, drawing.Height)),
            repeats: true
        );

    /// <summary>Draws a pattern in transparent white over an area of this size. The pattern repeats every 192 units.</summary>
    public static void DrawPattern(DrawingContext drawing, LandPattern pattern, Vector2 size)
    {
        const float step = 48;
        // Stripes, waves and checks cover more of the land than stars and dots, so they are fainter.
        var isDense = pattern is LandPattern.Stripes or LandPattern.Waves or LandPattern.Checks;
        var white = Colour.White.WithAlpha(isDense ? 0.085f : 0.14f);
        switch (pattern)
        {
            case LandPattern.Stripes:
                for (var x = -size.Y - step; x < size.X + step; x += step)
                    drawing.Stroke(
                        Shape.Polygon(new(x - step, size.Y + step), new(x + size.Y + step, -step)),
                        white,
                        17
                    );
                break;
            case LandPattern.Waves:
                var waves = Enumerable.Repeat("l 24 -16 l 24 16", (int)(size.X / step) + 3);
                var line = Shape.Parse($"M -48 8 {string.Join(' ', waves)}");
                for (var y = step / 2; y < size.Y; y += step)
                    drawing.Stroke(line.Transformed(0, y), white, 13);
                break;
            case LandPattern.Checks:
                DrawShapesInGrid(
                    (x, y) => Shape.Box(x - step / 4, y - step / 4, step / 2, step / 2, step / 8)
                );
                break;
            case LandPattern.Stars:
                DrawShapesInGrid((x, y) => Shape.Star(x, y, 11, 5, 5));
                break;
            default:
                DrawShapesInGrid(
                    (x, y) => Shape.Circle(x, y, pattern == LandPattern.LargeDots ? 9 : 5)
                );
                break;
        }

        void DrawShapesInGrid(Func<float, float, Shape> makeShape)
        {
            for (var row = 0; row * step < size.Y; row++)
            for (var column = 0; column * step <= size.X; column++)
                drawing.Fill(
                    makeShape(column * step + row % 2 * step / 2, (row + 0.5f) * step),
                    white
                );
        }
    }
}
