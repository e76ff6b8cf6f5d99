namespace Tolva2.Presentation;

/// <summary>Extension methods that draw discs, rings and arcs on the ground. Lengths are in world units.</summary>
static class CircleDrawing
{
    const int PointCount = 72;

    static readonly Vector2[] UnitCircle = Polygons.Ellipse(Vector2.Zero, 1, 1, PointCount);
    static readonly int[] Triangles =
    [
        .. Enumerable.Range(1, PointCount - 2).SelectMany(i => (int[])[0, i, i + 1]),
    ];

    static readonly Vector2[] PointBuffer = new Vector2[PointCount];

    /// <summary>Draws a disc, or a sector of it.</summary>
    /// <param name="heading">Direction of the sector's centre. Only used if <paramref name="arcDegrees"/> is below 360.</param>
    /// <param name="arcDegrees">Angle of the sector in degrees, or 360 for a full disc.</param>
    public static void AddDisc(
        this DrawList list,
        Vector2 centre,
        float radius,
        Colour colour,
        Vector2 heading = default,
        float arcDegrees = 360
    ) => list.AddPolygon(GetDiscOutline(centre, radius, heading, arcDegrees), Triangles, colour);

    /// <summary>Draws the outline of a disc, or of a sector with its two straight sides.</summary>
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

    /// <summary>Draws a fraction of a ring, clockwise from the top. A fraction of 1 draws the whole ring.</summary>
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
