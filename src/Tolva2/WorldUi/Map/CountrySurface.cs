namespace Tolva2.WorldUi;

/// <summary>The top or the side of a country where its object stands. It may lie deeper than usual or reach higher.</summary>
sealed class CountrySurface : Visual
{
    /// <summary>Countries that stand out are so much thicker at most.</summary>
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
            Tint = MapStyle.Neutral,
        };

    public static CountrySurface MakeSide(CountryShape shape)
    {
        var side = new CountrySurface(shape.SideMesh, shape.Bounds)
        {
            RenderQueue = MapRenderQueues.Sides,
            Material = MapStyle.SideMaterial,
            Tint = MapStyle.Neutral,
        };
        side.SetRelativeHeights(1, 0);
        return side;
    }

    /// <summary>Puts what is one unit deep between these heights over the water, in shares of the usual thickness.</summary>
    public void SetRelativeHeights(float top, float bottom)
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
        list.Add(_mesh, _localMatrix * Matrix4x4.CreateTranslation(Position), Tint);
}
