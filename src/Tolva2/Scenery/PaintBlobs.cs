namespace Tolva2.Scenery;

/// <summary>Finds the outline of balls of paint that melt into one splat.</summary>
static class PaintBlobs
{
    const int OutlineSteps = 300;

    /// <summary>How far apart the points are at which the search for the edge begins, as a fraction of the splat's radius.</summary>
    const float FirstSearchStep = 0.03f;
    const float LastSearchStep = 0.001f;

    /// <summary>How little the balls of paint melt into each other.</summary>
    const float Stiffness = 1.25f;

    /// <summary>Returns the outline of a splat.</summary>
    /// <param name="centre">Point inside the paint from which every point of the edge is visible.</param>
    /// <param name="maxRadius">Distance from the centre that no paint exceeds.</param>
    /// <param name="balls">Positions from the centre, and radii.</param>
    public static Shape MakeOutline(
        Vector2 centre,
        float maxRadius,
        (float X, float Y, float Radius)[] balls
    )
    {
        var points = new Vector2[OutlineSteps];
        for (var i = 0; i < OutlineSteps; i++)
        {
            var direction = Maths.Direction(i * 360f / OutlineSteps);
            points[i] = centre + direction * FindEdge(direction, maxRadius, balls);
        }
        return Shape.Polygon(points);
    }

    /// <summary>Returns how far the paint reaches from the centre of the splat in a direction.</summary>
    static float FindEdge(
        Vector2 direction,
        float maxRadius,
        (float X, float Y, float Radius)[] balls
    )
    {
        var distance = maxRadius;
        while (!IsPaint(direction * distance, balls))
            distance -= FirstSearchStep * maxRadius;
        // The edge is less than one step farther out.
        for (var step = FirstSearchStep / 2; step >= LastSearchStep; step /= 2)
            if (IsPaint(direction * (distance + step * maxRadius), balls))
                distance += step * maxRadius;
        return distance;
    }

    /// <summary>Whether the balls together are close enough to a point. So paint also fills the gaps between them.</summary>
    static bool IsPaint(Vector2 point, (float X, float Y, float Radius)[] balls)
    {
        var density = 0f;
        foreach (var (x, y, radius) in balls)
            density += MathF.Pow(
                radius * radius / Vector2.DistanceSquared(point, new(x, y)),
                Stiffness
            );
        return density >= 1;
    }
}
