using Tolva2.Ui;

namespace Tolva2.WorldUi;

/// <summary>Draws the top or the sides of a country, which can be raised above its neighbours or lowered into the sea.</summary>
sealed class CountrySurface : Visual
{
    /// <summary>Added to the bounds on each side, because a raised country reaches beyond its mesh.</summary>
    const float Margin = 3 * MapStyle.MaxThickness;

    /// <summary>Smallest difference between the heights of a surface. Without any, the material cannot tell borders from land.</summary>
    const float MinDepth = 0.001f;

    readonly Mesh _mesh;
    readonly Bounds _bounds;
    (float Top, float Bottom) _heights = (1, 0);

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
    /// <param name="growth">How much wider the rim is than a border, as a fraction of the border.</param>
    public static CountrySurface MakeRim(CountryShape shape, float growth, int renderQueue)
    {
        var rim = new CountrySurface(shape.BorderMesh, shape.Bounds)
        {
            RenderQueue = renderQueue,
            Material = MapStyle.TopMaterial,
        };
        rim.MaterialOverrides.Set("edgeGrowth", growth);
        return rim;
    }

    /// <summary>Makes a ring around a raised country.</summary>
    /// <param name="mesh">A band around the country, one of the meshes of its shape.</param>
    public static CountrySurface MakeRing(
        CountryShape shape,
        Mesh mesh,
        Colour colour,
        int renderQueue
    )
    {
        var ring = new CountrySurface(mesh, shape.Bounds)
        {
            RenderQueue = renderQueue,
            Material = MapStyle.TopMaterial,
        };
        ring.SetBorderColour(colour, coast: colour);
        ring.MaterialOverrides.Set("keptColour", 1);
        return ring;
    }

    public static CountrySurface MakeSide(CountryShape shape) =>
        new(shape.SideMesh, shape.Bounds)
        {
            RenderQueue = MapRenderQueues.Sides,
            Material = MapStyle.SideMaterial,
            Tint = Palette.FreeLand,
        };

    /// <summary>Makes the step between the player's land and its lower neighbours.</summary>
    public static CountrySurface MakeStep(CountryShape shape) =>
        new(shape.StepMesh, shape.Bounds)
        {
            RenderQueue = MapRenderQueues.OwnSteps,
            Material = MapStyle.SideMaterial,
        };

    /// <summary>Pattern that the material draws over the colour, or null.</summary>
    public Texture? Pattern { get; set; }

    /// <summary>Sets the colour of borders between countries, and that of borders along coasts.</summary>
    public void SetBorderColour(Colour border, Colour coast)
    {
        MaterialOverrides.Set("edgeColour", border);
        MaterialOverrides.Set("coastEdgeColour", coast);
    }

    /// <summary>Sets the heights above the sea between which the mesh is drawn. 1 is the usual height of land.</summary>
    public void SetHeightsAboveSea(float top, float bottom) => _heights = (top, bottom);

    /// <summary>Stops the animation of the glow while the map is closed. The next visit makes a new glow.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        Tweens.Kill(this);
    }

    protected override void Draw(DrawList list) =>
        list.Add(_mesh, GetHeightMatrix() * Matrix4x4.CreateTranslation(Position), Tint, Pattern);

    Matrix4x4 GetHeightMatrix()
    {
        var (top, bottom) = _heights;
        var (from, depth) = (
            (1 - top) * MapStyle.Thickness,
            Math.Max(top - bottom, MinDepth) * MapStyle.Thickness
        );
        return Matrix4x4.Identity with
        {
            M32 = -depth * MapStyle.Slant,
            M33 = depth,
            M42 = -from * MapStyle.Slant,
            M43 = from,
        };
    }
}
