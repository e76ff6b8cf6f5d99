namespace Tolva2.Match;

/// <summary>Makes a surface of a trail, one unit wide.</summary>
static class TrailBand
{
    /// <param name="centrePoints">Down the middle.</param>
    /// <param name="rightSidePoints">Half a unit to the right of each.</param>
    public static Vector2[] MakeOutline(
        IReadOnlyList<Vector2> centrePoints,
        IReadOnlyList<Vector2> rightSidePoints
    )
    {
        if (centrePoints.Count < 2)
            return [];
        var band = new List<Vector2>(centrePoints.Count * 2 + 4);
        for (var i = 0; i < centrePoints.Count; i++)
            band.Add(2 * centrePoints[i] - rightSidePoints[i]);
        for (var i = centrePoints.Count - 1; i >= 0; i--)
            band.Add(rightSidePoints[i]);
        // Both ends reach a little into the land that they join.
        band.Insert(0, 2 * band[0] - band[1]);
        band.Add(2 * band[^1] - band[^2]);
        return [.. band];
    }
}
