namespace Tolva2.WorldUi;

/// <summary>The top or the side of a country where its object stands. It may lie deeper than usual or reach higher.</summary>
sealed class MapSurface : Visual
{
    /// <summary>Countries that stand out are so much thicker at most.</summary>
    const float Margin = 3 * MapLook.Thickness;

    readonly Mesh _mesh;
    readonly Bounds _bounds;
    Matrix4x4 _place = Matrix4x4.Identity;

    MapSurface(Mesh mesh, Bounds bounds) => (_mesh, _bounds) = (mesh, bounds.Grown(Margin));

    public override Bounds Bounds => _bounds.Moved(Position.XY());

    public static MapSurface Top(CountryShape shape) =>
        new(shape.Top, shape.Bounds)
        {
            RenderQueue = MapQueues.Tops,
            Material = MapLook.Top,
            Tint = MapLook.Neutral,
        };

    public static MapSurface Side(CountryShape shape)
    {
        var side = new MapSurface(shape.Side, shape.Bounds)
        {
            RenderQueue = MapQueues.Sides,
            Material = MapLook.Edge,
            Tint = MapLook.Neutral,
        };
        side.Reach(1, 0);
        return side;
    }

    /// <summary>Puts what is one unit deep between these heights over the water, in shares of the usual thickness.</summary>
    public void Reach(float top, float foot)
    {
        var (from, depth) = ((1 - top) * MapLook.Thickness, (top - foot) * MapLook.Thickness);
        _place = Matrix4x4.Identity with
        {
            M32 = -depth * MapLook.Slant,
            M33 = depth,
            M42 = -from * MapLook.Slant,
            M43 = from,
        };
    }

    protected override void Draw(DrawList list) =>
        list.Add(_mesh, _place * Matrix4x4.CreateTranslation(Position), Tint);
}
