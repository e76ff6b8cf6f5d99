namespace Tolva2.Presentation;

/// <summary>Circles on the ground of any size, in units of the world.</summary>
static class CircleDrawing
{
    const int PointCount = 72;

    static readonly Vector2[] UnitCircle = Polygons.Ellipse(Vector2.Zero, 1, 1, PointCount);
    static readonly int[] Triangles =
    [
        .. Enumerable.Range(1, PointCount - 2).SelectMany(i => (int[])[0, i, i + 1]),
    ];

    static readonly Vector2[] PointBuffer = new Vector2[PointCount];

    /// <param name="heading">The middle of a disc that is not whole.</param>
    /// <param name="arcDegrees">How much of it there is, in degrees.</param>
    public static void AddDisc(
        this DrawList list,
        Vector2 centre,
        float radius,
        Colour colour,
        Vector2 heading = default,
        float arcDegrees = 360
    ) => list.AddPolygon(GetDiscOutline(centre, radius, heading, arcDegrees), Triangles, colour);

    public static void AddRing(
        this DrawList list,
        Vector2 centre,
        float radius,
        float width,
        Colour colour,
        Vector2 heading = default,
        float arcDegrees = 360
    ) =>
        list.AddLine(
            GetDiscOutline(centre, radius, heading, arcDegrees),
            width,
            colour,
            isClosed: true
        );

    /// <summary>A part of a ring, clockwise from the top.</summary>
    public static void AddArc(
        this DrawList list,
        Vector2 centre,
        float radius,
        float width,
        Colour colour,
        float fraction
    )
    {
        if (fraction <= 0)
            return;
        var points = PointBuffer.AsSpan(0, Math.Max(2, (int)MathF.Ceiling(fraction * PointCount)));
        for (var i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(fraction * MathF.Tau * i / (points.Length - 1));
            points[i] = centre + new Vector2(sin, cos) * radius;
        }
        list.AddLine(points, width, colour);
    }

    static Vector2[] GetDiscOutline(Vector2 centre, float radius, Vector2 heading, float arcDegrees)
    {
        if (arcDegrees >= 360)
        {
            for (var i = 0; i < PointCount; i++)
                PointBuffer[i] = centre + UnitCircle[i] * radius;
            return PointBuffer;
        }
        PointBuffer[0] = centre;
        for (var i = 1; i < PointCount; i++)
            PointBuffer[i] =
                centre
                + heading.Rotated(arcDegrees * ((i - 1f) / (PointCount - 2) - 0.5f)) * radius;
        return PointBuffer;
    }
}
