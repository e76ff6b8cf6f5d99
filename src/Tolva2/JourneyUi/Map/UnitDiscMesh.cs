namespace Tolva2.JourneyUi;

/// <summary>A disc of radius 1, with enough triangles to look round when it is bent around a globe.</summary>
static class UnitDiscMesh
{
    const int Rings = 14;
    const int Spokes = 96;

    static readonly Vector2[] Points =
    [
        .. from ring in Enumerable.Range(0, Rings + 1)
        from spoke in Enumerable.Range(0, Spokes)
        select Maths.Direction(360f * spoke / Spokes) * ring / Rings,
    ];

    static readonly int[] Indices =
    [
        .. from corner in Enumerable.Range(0, Rings * Spokes)
        let next = corner % Spokes == Spokes - 1 ? corner + 1 - Spokes : corner + 1
        from index in (int[])[corner, corner + Spokes, next, next, corner + Spokes, next + Spokes]
        select index,
    ];

    public static ReadOnlySpan<Vector2> Vertices => Points;

    public static ReadOnlySpan<int> Triangles => Indices;
}
