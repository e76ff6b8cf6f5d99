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

    /// <param name="heading">The middle of a disc that is not whole.</param>
    /// <param name="spread">How much of it there is, in degrees.</param>
    public static void AddDisc(
        this DrawList list,
        Vector2 centre,
        float radius,
        Colour colour,
        Vector2 heading = default,
        float spread = 360
    ) => list.AddSurface(RingAt(centre, radius, heading, spread), Triangles, colour);

    public static void AddRing(
        this DrawList list,
        Vector2 centre,
        float radius,
        float width,
        Colour colour,
        Vector2 heading = default,
        float spread = 360
    ) => list.AddLine(RingAt(centre, radius, heading, spread), width, colour, isClosed: true);

    /// <summary>A part of a ring, clockwise from the top.</summary>
    public static void AddArc(
        this DrawList list,
        Vector2 centre,
        float radius,
        float width,
        Colour colour,
        float share
    )
    {
        if (share <= 0)
            return;
        var points = Ring.AsSpan(0, Math.Max(2, (int)MathF.Ceiling(share * Corners)));
        for (var i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(share * MathF.Tau * i / (points.Length - 1));
            points[i] = centre + new Vector2(sin, cos) * radius;
        }
        list.AddLine(points, width, colour);
    }

    static Vector2[] RingAt(Vector2 centre, float radius, Vector2 heading, float spread)
    {
        if (spread >= 360)
        {
            for (var i = 0; i < Corners; i++)
                Ring[i] = centre + Unit[i] * radius;
            return Ring;
        }
        Ring[0] = centre;
        for (var i = 1; i < Corners; i++)
            Ring[i] = centre + heading.Turned(spread * ((i - 1f) / (Corners - 2) - 0.5f)) * radius;
        return Ring;
    }
}
