namespace Tolva2.Presentation;

/// <summary>Circles on the ground of any size, in units of the world.</summary>
static class Discs
{
    const int Corners = 72;

    static readonly Vector2[] Unit = Rings.Ellipse(Vector2.Zero, 1, 1, Corners);
    static readonly int[] Triangles =
    [
        .. Enumerable.Range(1, Corners - 2).SelectMany(i => (int[])[0, i, i + 1]),
    ];

    static readonly Vector2[] Ring = new Vector2[Corners];

    public static void AddDisc(this DrawList list, Vector2 centre, float radius, Colour colour) =>
        list.AddSurface(RingAt(centre, radius), Triangles, colour);

    public static void AddRing(
        this DrawList list,
        Vector2 centre,
        float radius,
        float width,
        Colour colour
    ) => list.AddLine(RingAt(centre, radius), width, colour, isClosed: true);

    static Vector2[] RingAt(Vector2 centre, float radius)
    {
        for (var i = 0; i < Corners; i++)
            Ring[i] = centre + Unit[i] * radius;
        return Ring;
    }
}
