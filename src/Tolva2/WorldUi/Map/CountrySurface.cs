namespace Tolva2.WorldUi;

/// <summary>Draws the top or the sides of a country, which can be lowered into the sea.</summary>
sealed class CountrySurface(Mesh mesh, Bounds bounds) : Visual
{
    public override Bounds Bounds => bounds.Grown(2 * MapStyle.Thickness).Moved(Position.XY());

    /// <summary>Height above the sea. 0 is the water level, 1 the usual height of land.</summary>
    public float HeightAboveSea { get; set; } = 1;

    protected override void Draw(DrawList list)
    {
        var (depth, offset) = (
            HeightAboveSea * MapStyle.Thickness,
            (1 - HeightAboveSea) * MapStyle.Thickness
        );
        var matrix = Matrix4x4.Identity with
        {
            M32 = -depth * MapStyle.Slant,
            M33 = depth,
            M42 = -offset * MapStyle.Slant,
            M43 = offset,
        };
        list.Add(mesh, matrix * Matrix4x4.CreateTranslation(Position), Tint);
    }
}
