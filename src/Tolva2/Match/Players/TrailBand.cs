namespace Tolva2.Match;

/// <summary>Turns a trail into a band of land that is one unit wide.</summary>
static class TrailBand
{
    /// <summary>Returns the outline of the band, or an empty array for fewer than two points.</summary>
    /// <param name="centrePoints">Positions of the character along the trail.</param>
    /// <param name="rightSidePoints">For each of these positions, the one half a unit to its right.</param>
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
        // Extends both ends, so that the band overlaps the land where the trail begins and ends.
        band.Insert(0, 2 * band[0] - band[1]);
        band.Add(2 * band[^1] - band[^2]);
        return [.. band];
    }
}
