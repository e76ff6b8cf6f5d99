using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Draws the ground of the arena: a thick slab with the outline of the country, which lies in the sea.</summary>
public sealed class GroundView : Visual
{
    internal const float Thickness = 34 / ArenaScale.CanvasUnitsPerWorldUnit;

    const float ShadowLength = 2 * Thickness;
    const float ShadowSoftness = 0.8f * Thickness;

    /// <summary>Width and height of the repeating texture with the marks, in pixels and in world units.</summary>
    const int TileSize = 960;
    const float TileWorldSize = 30;

    /// <summary>Width and height of the squares in which one group of marks can be, in pixels of the texture.</summary>
    const int GroupSpacing = 240;

    /// <summary>How far a group can be from the middle of its square, as a fraction of the square.</summary>
    const float MaxGroupOffset = 0.2f;

    /// <summary>Distance of the marks from the middle of their group, in pixels of the texture.</summary>
    const float GroupRadius = 48;

    const int MinMarksPerGroup = 2;
    const int MaxMarksPerGroup = 5;

    const float FoamWidth = 1.9f;

    /// <summary>Sizes of the marks. Far from any land, they show players how fast they move.</summary>
    static readonly RandomRange ArmLengths = (6, 15);

    /// <summary>
    /// Number of textures that stay in memory, because each takes 4 MB: one for the arena, and one for a film that shows another
    /// ground above it.
    /// </summary>
    const int MaxMarkTextures = 2;

    static readonly Dictionary<GroundColours, BitmapTexture> MarkTextures = [];

    /// <summary>Created when the ground is drawn for the first time in its current shape and colours.</summary>
    GroundLandmarks? _landmarks;

    RiverCourses? _rivers;

    Bounds _bounds;
    SoftShadow? _shadow;
    TriangulatedPolygon _coast = TriangulatedPolygon.None;
    Vector2[] _beach = [];
    Vector2[] _waterline = [];

    public TriangulatedPolygon Polygon { get; private set; } = TriangulatedPolygon.None;

    public GroundColours Colours
    {
        get;
        set
        {
            field = value;
            MaterialOverrides.Set(SurfaceTones.SecondColour, value.SecondTop);
            MaterialOverrides.Set(SurfaceTones.TerraceShadowColour, value.TerraceShadow);
            MaterialOverrides.Set(SurfaceTones.BankColour, value.Beach ?? value.SecondTop);
            MaterialOverrides.Set(SurfaceTones.ExtraTerraces, value.Landscape.HasHighHills ? 1 : 0);
            var water = value.Landscape.HasRivers ? value.Water : Colour.Clear;
            foreach (var surface in Surfaces)
                surface.Set(SurfaceTones.RiverColour, water);
            _landmarks = null;
            if (_rivers is not null && !value.Landscape.HasRivers)
                SetOutline(Polygon.Outline);
        }
    }

    /// <summary>Where rivers flow, or null if there are none. Found when they are needed for the first time.</summary>
    internal RiverCourses? RiverCourses =>
        Colours.Landscape.HasRivers && Polygon.Outline.Length > 2 ? _rivers ??= FindRivers() : null;

    public override Bounds Bounds => _bounds;

    /// <summary>The ground, and the land on it, through which the rivers of the ground show.</summary>
    Properties[] Surfaces => [MaterialOverrides, SurfaceTones.Land, SurfaceTones.FloodedLand];

    public GroundView() => Colours = GroundColours.Light;

    public void SetOutline(Vector2[] outline)
    {
        Polygon = new TriangulatedPolygon(outline);
        _bounds = Bounds.Of(outline).Grown(Thickness + ShadowLength + FoamWidth);
        _landmarks = null;
        _rivers?.Dispose();
        _rivers = null;
        SetCoast(Polygon);
    }

    /// <summary>Whether nothing but ground is in this area, and no coast near it.</summary>
    public bool Covers(Bounds area)
    {
        var surroundings = area.Grown(Thickness + ShadowLength);
        foreach (var point in Polygon.Outline)
            if (surroundings.Contains(point))
                return false;
        return MeshUtils.IsPointInside(area.Centre, Polygon.Outline);
    }

    /// <param name="coast">The outline, or what remains of it between the mouths of rivers.</param>
    void SetCoast(TriangulatedPolygon coast)
    {
        _coast = coast;
        var outline = coast.Outline;
        _shadow?.Dispose();
        _shadow = outline.Length < 3 ? null : new(outline, ShadowSoftness);
        _beach = CountrySmoother.Expand(outline, -Rivers.BeachWidth / 2);
        // In the middle between the upper and the lower edge of the side, because the foam surrounds both.
        _waterline = Array.ConvertAll(outline, point => point - new Vector2(0, Thickness / 2));
    }

    protected override void Draw(DrawList list)
    {
        if (Polygon.Outline.Length < 3)
            return;
        var rivers = RiverCourses;
        list.SetMaterial(SurfaceTones.Coast);
        _shadow?.AddTo(list, new(0, -ShadowLength), Palette.Ink.WithAlpha(0.27f));
        list.SetMaterial(SurfaceTones.Foam);
        list.AddLine(_waterline, FoamWidth, Colour.White.WithAlpha(0.85f), isClosed: true);
        list.SetMaterial(SurfaceTones.Coast);
        list.AddSideFaces(_coast.Outline, 0, Thickness, Colours.Side, Colours.Side);
        list.SetMaterial(SurfaceTones.Ground);
        list.AddPolygon(
            _coast.Outline,
            _coast.Triangles,
            Colours.Top,
            GetMarkTexture(Colours),
            TileWorldSize
        );
        list.SetMaterial(SurfaceTones.Coast);
        if (Colours.Beach is { } beach)
            list.AddLine(_beach, Rivers.BeachWidth, beach, isClosed: true);
        list.SetMaterial(Material);
        _landmarks ??= new(_coast.Outline, Colours, rivers);
        _landmarks.Draw(list);
    }

    RiverCourses FindRivers()
    {
        var rivers = new RiverCourses(Polygon.Outline);
        foreach (var surface in Surfaces)
        {
            surface.Set(Rivers.CourseMap, rivers.Map);
            surface.Set(Rivers.CourseArea, rivers.MapArea);
        }
        SetCoast(new(rivers.Coast));
        // On narrow capes beside a mouth, some points would come too near to the opposite coast.
        var beach = Array.FindAll(_beach, point =>
            !MeshUtils.IsNearOutline(point, rivers.Coast, 0.48f * Rivers.BeachWidth)
        );
        // The wide line would have spikes at the sharp corners that remain there.
        _beach = OutlineSmoother.Smooth(OutlineSmoother.Smooth(beach));
        return rivers;
    }

    protected override void OnDestroyed()
    {
        _rivers?.Dispose();
        _shadow?.Dispose();
    }

    static BitmapTexture GetMarkTexture(GroundColours colours)
    {
        if (MarkTextures.TryGetValue(colours, out var texture))
            return texture;
        if (MarkTextures.Count == MaxMarkTextures)
        {
            foreach (var oldTexture in MarkTextures.Values)
                oldTexture.Dispose();
            MarkTextures.Clear();
        }
        return MarkTextures[colours] = DrawMarkTexture(colours);
    }

    static BitmapTexture DrawMarkTexture(GroundColours colours) =>
        BitmapTexture.Draw(
            TileSize,
            TileSize,
            drawing =>
            {
                var dice = new Dice(5);
                const int count = TileSize / GroupSpacing;
                for (var row = 0; row < count; row++)
                for (var column = 0; column < count; column++)
                {
                    var middle = new Vector2(column + 0.5f, row + 0.5f);
                    middle += dice.PickPointInUnitCircle() * MaxGroupOffset;
                    DrawGroup(drawing, colours, middle * GroupSpacing, dice);
                }
            },
            repeats: true
        );

    static void DrawGroup(DrawingContext drawing, GroundColours colours, Vector2 middle, Dice dice)
    {
        var count = dice.Next(MinMarksPerGroup, MaxMarksPerGroup + 1);
        var start = dice.Next(360);
        for (var i = 0; i < count; i++)
            DrawMark(
                drawing,
                colours,
                middle + Maths.Direction(start + i * 360f / count) * GroupRadius,
                ArmLengths.Pick(dice)
            );
    }

    static void DrawMark(
        DrawingContext drawing,
        GroundColours colours,
        Vector2 centre,
        float armLength
    )
    {
        var width = 3 + armLength / 4;
        switch (colours.Mark)
        {
            case GroundMark.Cross:
                DrawLines(0, 90);
                break;
            case GroundMark.Snowflake:
                DrawLines(30, 90, 150);
                break;
            case GroundMark.Grass:
                foreach (var degrees in (ReadOnlySpan<float>)[-130, -90, -50])
                    DrawLine(Vector2.Zero, Maths.Direction(degrees) * (armLength * 1.3f));
                break;
            case GroundMark.Ripple:
                var (x, y) = (armLength * 0.7f, armLength * 0.5f);
                var wave = Shape.Parse(
                    FormattableString.Invariant(
                        $"M {-2 * x} 0 q {x} {-2 * y} {2 * x} 0 q {x} {2 * y} {2 * x} 0"
                    )
                );
                drawing.Stroke(wave.Transformed(centre.X, centre.Y), colours.MarkColour, width);
                break;
            case GroundMark.Flower:
                drawing.DrawPetals(
                    centre,
                    armLength * 0.75f,
                    armLength * 0.42f,
                    colours.MarkColour
                );
                break;
        }

        void DrawLines(params ReadOnlySpan<float> degrees)
        {
            foreach (var angle in degrees)
                DrawLine(Maths.Direction(angle) * -armLength, Maths.Direction(angle) * armLength);
        }

        void DrawLine(Vector2 start, Vector2 end) =>
            drawing.Stroke(Shape.Polygon(centre + start, centre + end), colours.MarkColour, width);
    }
}
