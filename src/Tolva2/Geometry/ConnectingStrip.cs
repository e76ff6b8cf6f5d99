namespace Tolva2.Geometry;

/// <summary>Creates narrow rectangles between outlines: bridges that are added to land, and slits that are cut out.</summary>
static class ConnectingStrip
{
    /// <summary>Returns a strip from the outline to the nearest of the others. It overlaps both by half its width.</summary>
    public static Vector2[] MakeStripToNearestOutline(
        Vector2[] outline,
        IEnumerable<Vector2[]> others,
        float halfWidth
    )
    {
        var (from, to) = others
            .SelectMany(other => other)
            .Select(point =>
                (From: point, To: outline[Territory.FindNearestPointIndex(outline, point)])
            )
            .MinBy(ends => Vector2.DistanceSquared(ends.From, ends.To));
        var along = from == to ? Vector2.UnitX : Vector2.Normalize(to - from);
        var (ahead, aside) = (along * halfWidth, along.Rotated(90) * halfWidth);
        return [from - ahead - aside, to + ahead - aside, to + ahead + aside, from - ahead + aside];
    }
}
