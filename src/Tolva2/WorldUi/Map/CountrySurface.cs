using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>Draws the top or the sides of a country, which can be raised above its neighbours or lowered into the sea.</summary>
sealed class CountrySurface : Visual
{
    /// <summary>Added to the bounds on each side, because a raised country reaches beyond its mesh.</summary>
    const float Margin = 3 * MapStyle.Thickness;

    readonly Mesh _mesh;
    readonly Bounds _bounds;
    Matrix4x4 _localMatrix = Matrix4x4.Identity;

    CountrySurface(Mesh mesh, Bounds bounds) => (_mesh, _bounds) = (mesh, bounds.Grown(Margin));

    public override Bounds Bounds => _bounds.Moved(Position.XY());

    public static CountrySurface MakeTop(CountryShape shape) =>
        new(shape.TopMesh, shape.Bounds)
        {
            RenderQueue = MapRenderQueues.Tops,
            Material = MapStyle.TopMaterial,
            Tint = Palette.FreeLand,
        };

    /// <summary>
    /// Makes a white rim that reaches out from all borders of a country. The tops of the player's other countries cover it, so that
    /// it remains around the whole empire.
    /// </summary>
    public static CountrySurface MakeRim(CountryShape shape)
    {
        var rim = new CountrySurface(shape.TopMesh, shape.Bounds)
        {
            RenderQueue = MapRenderQueues.OwnRims,
            Material = MapStyle.TopMaterial,
        };
        rim.MaterialOverrides.Set("edgeGrowth", MapStyle.RimGrowth);
        return rim;
    }

    public static CountrySurface MakeSide(CountryShape shape)
    {
        var side = new CountrySurface(shape.SideMesh, shape.Bounds)
        {
            RenderQueue = MapRenderQueues.Sides,
            Material = MapStyle.SideMaterial,
            Tint = Palette.FreeLand,
        };
        side.SetHeightsAboveSea(1, 0);
        return side;
    }

    /// <summary>Pattern that the material draws over the colour, or null.</summary>
    public Texture? Pattern { get; set; }

    /// <summary>Sets the heights above the sea between which the mesh is drawn. 1 is the usual height of land.</summary>
    public void SetHeightsAboveSea(float top, float bottom)
    {
        var (from, depth) = ((1 - top) * MapStyle.Thickness, (top - bottom) * MapStyle.Thickness);
        _localMatrix = Matrix4x4.Identity with
        {
            M32 = -depth * MapStyle.Slant,
            M33 = depth,
            M42 = -from * MapStyle.Slant,
            M43 = from,
        };
    }

    protected override void Draw(DrawList list) =>
        list.Add(_mesh, _localMatrix * Matrix4x4.CreateTranslation(Position), Tint, Pattern);
}
