using Tolva2.Geometry;
using Tolva2.Ui;

namespace Tolva2.Scenery;

/// <summary>Draws the ground of the arena: a thick slab with the outline of the country, which lies in the sea.</summary>
public sealed class GroundView : Visual
{
    const float Thickness = 34 / ArenaScale.CanvasUnitsPerWorldUnit;

    /// <summary>Width of the foam around the ground, which hides half of it.</summary>
    const float FoamWidth = 1.5f;

    /// <summary>Width and height of the repeating texture with two marks, in pixels and in world units.</summary>
    const int MarkTileSize = 192;
    const float MarkTileWorldSize = 4;

    /// <summary>Texture with small crosses. Far from any land, they show players how fast they move.</summary>
    static readonly Lazy<BitmapTexture> Marks = new(DrawMarks);

    /// <summary>Distance between two groups of plants, in world units.</summary>
    const float PlantGroupDistance = 26;

    /// <summary>Distance of these groups from the coast, in world units.</summary>
    const float PlantCoastDistance = 7;

    /// <summary>Feet of the plants in a group, from back to front, relative to its middle.</summary>
    internal static readonly Vector2[] PlantGroup = [new(0, 1.6f), new(-1.9f, 0), new(1.9f, -0.4f)];

    /// <summary>Plants are pale, because nobody can collect them or run into them.</summary>
    static readonly Colour PlantTint = Colour.White.WithAlpha(0.5f);

    Bounds _bounds;
    Vector2[] _waterline = [];
    Vector2[] _plants = [];
    Picture? _plant;

    public TriangulatedPolygon Polygon { get; private set; } = TriangulatedPolygon.None;

    public GroundColours Colours
    {
        get;
        set
        {
            field = value;
            _plant = value.PlantPicture;
        }
    }

    public override Bounds Bounds => _bounds;

    public GroundView() => Colours = GroundColours.Light;

    public void SetOutline(Vector2[] outline)
    {
        outline = OutlineSmoother.Smooth(outline);
        Polygon = new TriangulatedPolygon(outline);
        _bounds = Bounds.Of(outline).Grown(Thickness + FoamWidth);
        // In the middle between the upper and the lower edge of the side, because the foam surrounds both.
        _waterline = Array.ConvertAll(outline, point => point - new Vector2(0, Thickness / 2));
        var places = new FreePlaces(Bounds.Of(outline), new Dice(7)).Find(
            PlantGroupDistance / 2,
            place =>
                MeshUtils.IsPointInside(place, outline)
                && MeshUtils.GetDistanceToOutline(place, outline) > PlantCoastDistance
        );
        _plants = [.. places.SelectMany(middle => PlantGroup.Select(plant => middle + plant))];
    }

    /// <summary>Whether nothing but ground is in this area, and no coast near it.</summary>
    public bool Covers(Bounds area)
    {
        var surroundings = area.Grown(Thickness + FoamWidth);
        foreach (var point in Polygon.Outline)
            if (surroundings.Contains(point))
                return false;
        return MeshUtils.IsPointInside(area.Centre, Polygon.Outline);
    }

    protected override void Draw(DrawList list)
    {
        var outline = Polygon.Outline;
        if (outline.Length < 3)
            return;
        list.SetMaterial(Line.TransparentMaterial);
        list.AddLine(_waterline, FoamWidth, Colour.White.WithAlpha(0.85f), isClosed: true);
        list.SetMaterial(Material);
        list.AddSideFaces(outline, Thickness, Colours.Side);
        list.SetMaterial(Material.PatternOverTint);
        list.AddPolygon(outline, Polygon.Triangles, Colours.Top, Marks.Value, MarkTileWorldSize);
        list.SetMaterial(Material);
        if (_plant is not { } plant)
            return;
        var size = plant.Size / ArenaScale.CanvasUnitsPerWorldUnit;
        foreach (var foot in _plants)
            list.AddPicture(
                plant,
                size,
                Matrix4x4.CreateTranslation(foot.X, foot.Y + size.Y / 2, 0),
                PlantTint
            );
    }

    static BitmapTexture DrawMarks() =>
        BitmapTexture.Draw(
            MarkTileSize,
            MarkTileSize,
            drawing =>
            {
                var cross = Shape.Parse("M -7 0 H 7 M 0 -7 V 7");
                foreach (var place in (float[])[0.25f, 0.75f])
                    drawing.Stroke(
                        cross.Transformed(place * MarkTileSize, place * MarkTileSize),
                        Palette.Ink.WithAlpha(0.13f),
                        4
                    );
            },
            repeats: true
        );
}
