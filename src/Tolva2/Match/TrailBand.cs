namespace Tolva2.Match;

/// <summary>Makes a surface of a trail, one unit wide.</summary>
static class TrailBand
{
    /// <param name="points">Down the middle.</param>
    /// <param name="returnPoints">Half a unit to the right of each.</param>
    public static Vector2[] MakeOutline(
        IReadOnlyList<Vector2> points,
        IReadOnlyList<Vector2> returnPoints
    )
    {
        if (points.Count < 2)
            return [];
        var band = new List<Vector2>(points.Count * 2 + 4);
        for (var i = 0; i < points.Count; i++)
            band.Add(2 * points[i] - returnPoints[i]);
        for (var i = points.Count - 1; i >= 0; i--)
            band.Add(returnPoints[i]);
        // Both ends reach a little into the land that they join.
        band.Insert(0, 2 * band[0] - band[1]);
        band.Add(2 * band[^1] - band[^2]);
        return [.. band];
    }
}
