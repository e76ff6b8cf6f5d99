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
    const float Thickness = 38 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float EdgeWidth = 7 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Width of the dark outline. Only its outer half is visible.</summary>
    const float OutlineWidth = 20 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float SideDarkness = 0.35f;
    const float ShieldWidth = 18 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>How far the light around shielded land reaches, in world units. It gets brighter in several steps.</summary>
    const float GlowReach = 64 / ArenaScale.CanvasUnitsPerWorldUnit;
    const int GlowSteps = 5;
    const float GlowOpacity = 0.24f;

    /// <summary>How much the light grows and shrinks, as a fraction of its reach.</summary>
    const float GlowPulse = 0.15f;
    const float GlowPulsesPerSecond = 0.8f;

    /// <summary>Where the soft end of the land's shadow is, seen from the foot of its side.</summary>
    static readonly Vector2 ShadowOffset =
        new Vector2(34, -30) / ArenaScale.CanvasUnitsPerWorldUnit;
    const float PatternSize = 13;
    const float RimHeight = 10 / ArenaScale.CanvasUnitsPerWorldUnit;
    const float RimWidth = 22 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Saturation of the top of large land. It is calmer than edges and trails, so that characters stand out.</summary>
    const float LowestSaturation = 0.93f;

    /// <summary>How much white is mixed into the top of large land, from 0 to 1.</summary>
    const float MaxPaleness = 0.13f;

    /// <summary>
    /// Brightness from which colours such as yellow, lime and peach stay as they are on large land. If they were paler, they would look
    /// like meadows or sand.
    /// </summary>
    const float MinBrightnessOfLightColours = 0.68f;

    /// <summary>Size of land up to which its top has the full colour, in square world units.</summary>
    const float MaxColourfulArea = 400;

    /// <summary>Size of land from which its top does not get calmer, in square world units.</summary>
    const float MinCalmArea = 1400;

    /// <summary>Depth of the colour in the upper left of the land, where light falls on it (see <see cref="Colour.Shaded"/>).</summary>
    public const float LitDepth = 0.72f;

    /// <summary>Depth of the colour in the lower right of the land, which is in the shade.</summary>
    public const float ShadedDepth = 1.34f;

    /// <summary>
    /// Width from which land has a pattern, in world units. On a strip as narrow as a trail, it would look like the marks on trails.
    /// </summary>
    const float MinPatternWidth = 1.7f;

    /// <summary>
    /// From where the light at the upper left edges and the shade at the lower right ones begin, seen from the edge. They make narrow
    /// land look solid, while trails are flat.
    /// </summary>
    static readonly Vector2 BevelOffset = new Vector2(16, -16) / ArenaScale.CanvasUnitsPerWorldUnit;
    const float BevelLight = 0.42f;
    const float BevelShade = 0.3f;

    static readonly Colour Shadow = Palette.Ink.WithAlpha(0.34f);
    static readonly Material Marking = new() { MaskMode = MaskMode.AddToMask };
    static readonly Material Unmarking = new() { MaskMode = MaskMode.RemoveFromMask };
    static readonly Dictionary<LandPattern, BitmapTexture> PatternTextures = [];
    static readonly BitmapTexture NoPattern = BitmapTexture.Draw(
        8,
        8,
        static _ => { },
        repeats: true
    );

    Bounds _bounds;
    Bounds _surfaceArea;
    Vector2[] _outline = [];
    TriangulatedPolygon? _polygon;
    List<TriangulatedPolygon>? _patternAreas;

    /// <summary>How calm the colour of the top is, from 0 on small land to 1 on large land.</summary>
    float _calmness;

    /// <summary>The land as it is drawn. Its outline is smoother than the one that counts in the match.</summary>
    public TriangulatedPolygon Polygon => _polygon ??= new(OutlineSmoother.Smooth(_outline));

    /// <summary>The areas with a pattern. There can be several, because narrow land between them is plain.</summary>
    List<TriangulatedPolygon> PatternAreas =>
        _patternAreas ??= TolvaClipper
            .FindWideParts(Polygon.Outline, MinPatternWidth)
            .ConvertAll(static area => new TriangulatedPolygon(area));

    public LandPattern Pattern { get; set; }

    /// <summary>Material of the top, which has a pattern. The sides and edges use <see cref="Visual.Material"/>.</summary>
    public Material PatternMaterial { get; set; } = SurfaceTones.Land;

    /// <summary>
    /// Whether this is land of a rival. It has fainter hills and a clearer pattern than the player's own land.
    /// </summary>
    public bool BelongsToRival
    {
        get;
        set
        {
            field = value;
            PatternMaterial = value ? SurfaceTones.RivalLand : SurfaceTones.Land;
        }
    }

    /// <summary>Whether the land is thicker than usual, with a light rim that makes the edge look round.</summary>
    public bool HasRaisedRim { get; set; }

    /// <summary>Whether the land has a white rim that glows. It shows that nobody can take this land at the moment.</summary>
    public bool IsShielded { get; set; }

    /// <summary>Height of the land compared with that in a match. Small land needs less, or it looks like a drum.</summary>
    public float HeightScale { get; init; } = 1;

    /// <summary>
    /// The winner's land, if this is lost land that vanishes over it and must not reach beyond it. Null for normal land.
    /// </summary>
    public LandView? Below { get; set; }

    public override Bounds Bounds => _bounds;

    /// <summary>Colour of the land between its edges.</summary>
    public Colour TopColour =>
        Tint.GetBrightness() < MinBrightnessOfLightColours
            ? Tint.Saturated(float.Lerp(1, LowestSaturation, _calmness))
                .Lighter(MaxPaleness * _calmness)
            : Tint;

    float Height => HeightScale * (HasRaisedRim ? Thickness + RimHeight : Thickness);

    public void SetOutline(Vector2[] outline)
    {
        (_outline, _polygon, _patternAreas) = (outline, null, null);
        var area = MathUtils.GetPolygonSurface(outline);
        _calmness = Math.Clamp((area - MaxColourfulArea) / (MinCalmArea - MaxColourfulArea), 0, 1);
        _surfaceArea = Bounds.Of(outline);
        _bounds = _surfaceArea.Grown(Thickness + RimHeight + ShadowOffset.Length() + GlowReach);
    }

    protected override void Draw(DrawList list)
    {
        var ring = Polygon.Outline;
        if (ring.Length < 3)
            return;
        if (Below is { } below)
        {
            if (below.IsAlive())
                DrawOverlay(list, below.Polygon);
            return;
        }
        if (IsShielded)
            DrawGlow(list, ring);
        var foot = new Vector2(0, -Height);
        list.AddStrips(ring, foot, foot + ShadowOffset, Shadow, Shadow.WithAlpha(0));
        DrawSide(list);
        list.AddLine(ring, OutlineWidth, Tint.Darker(SideDarkness), isClosed: true);
        DrawSurface(list, ring, Polygon.Triangles, TopColour, PatternMaterial, hasPattern: false);
        foreach (var area in PatternAreas)
            DrawSurface(list, area.Outline, area.Triangles, TopColour, PatternMaterial);
        DrawBevel(list, ring);
        DrawEdge(list, ring);
    }

    /// <summary>Fills an area with the light of this land, in any colour.</summary>
    internal void DrawSurface(
        DrawList list,
        Vector2[] outline,
        int[] triangles,
        Colour colour,
        Material material,
        bool hasPattern = true
    )
    {
        list.SetMaterial(material);
        list.AddPolygon(
            outline,
            triangles,
            new DiagonalGradient(_surfaceArea, colour.Shaded(LitDepth), colour.Shaded(ShadedDepth)),
            hasPattern ? GetPatternTexture(Pattern) : NoPattern,
            PatternSize
        );
        list.SetMaterial(Material);
    }

    void DrawBevel(DrawList list, Vector2[] outline)
    {
        var (light, shade) = (Colour.White, Tint.Darker(SideDarkness));
        list.AddStrips(
            outline,
            BevelOffset,
            default,
            light.WithAlpha(0),
            light.WithAlpha(BevelLight)
        );
        list.AddStrips(
            outline,
            -BevelOffset,
            default,
            shade.WithAlpha(0),
            shade.WithAlpha(BevelShade)
        );
    }

    void DrawEdge(DrawList list, Vector2[] outline)
    {
        if (HasRaisedRim)
            list.AddLine(outline, RimWidth, Tint.Lighter(0.22f), isClosed: true);
        if (IsShielded)
            list.AddLine(outline, ShieldWidth, Colour.White, isClosed: true);
        else
            list.AddLine(outline, EdgeWidth, Tint.Lighter(0.5f).WithAlpha(0.85f), isClosed: true);
    }

    /// <summary>Draws the light of a shield around the land. Draw it first, so that the land covers its inner half.</summary>
    void DrawGlow(DrawList list, Vector2[] outline)
    {
        var pulse = MathF.Sin(Clock.Time * GlowPulsesPerSecond * MathF.Tau);
        var reach = GlowReach * (1 - GlowPulse + GlowPulse * pulse);
        list.SetMaterial(Line.TransparentMaterial);
        for (var step = GlowSteps; step > 0; step--)
        {
            list.AddLine(
                outline,
                2 * reach * step / GlowSteps,
                Palette.ShieldGlow.WithAlpha(GlowOpacity),
                isClosed: true
            );
            list.AllowOverlapWithPrevious();
        }
        list.SetMaterial(Material);
    }

    void DrawSide(DrawList list)
    {
        var colour = Tint.Darker(SideDarkness);
        list.AddSideFaces(Polygon.Outline, 0, Height, colour, colour);
    }

    void DrawOverlay(DrawList list, TriangulatedPolygon landBelow)
    {
        list.SetMaterial(Marking);
        list.AddPolygon(landBelow.Outline, landBelow.Triangles, Colour.White);
        list.SetMaterial(Material);
        DrawSide(list);
        DrawSurface(list, Polygon.Outline, Polygon.Triangles, TopColour, PatternMaterial);
        list.SetMaterial(Unmarking);
        list.AddPolygon(landBelow.Outline, landBelow.Triangles, Colour.White);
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
