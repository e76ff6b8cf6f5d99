namespace Tolva2.Engine;

/// <summary>Whether two shapes touch, for every pair of kinds.</summary>
static class Shapes
{
    /// <summary>A body that was held back stands this near to the solid edge and still touches it.</summary>
    const float Skin = 0.02f;

    public static bool Touch(Collider a, Collider b) =>
        (a, b) switch
        {
            (CircleCollider one, CircleCollider other) => one.Contains(
                other.Centre.MoveTowards(one.Centre, other.CurrentRadius)
            ),
            (CircleCollider circle, EdgeCollider edges) => Touch(circle, edges),
            (EdgeCollider edges, CircleCollider circle) => Touch(circle, edges),
            (EdgeCollider one, EdgeCollider other) => Touch(one, other),
            _ => false,
        };

    static bool Touch(CircleCollider circle, EdgeCollider edges) =>
        edges.IsWithin(circle.Centre, circle.CurrentRadius + (edges.IsSolid ? Skin : 0));

    static bool Touch(EdgeCollider one, EdgeCollider other)
    {
        foreach (var line in one.Lines)
        foreach (var otherLine in other.Lines)
            if (line.ComesNear(otherLine, one.Thickness + other.Thickness))
                return true;
        return Holds(one, other) || Holds(other, one);
    }

    static bool Holds(EdgeCollider outer, EdgeCollider inner) =>
        outer.IsFilled
        && inner.Lines is [{ Count: > 0 } line, ..]
        && outer.IsInside(line.Points[0]);
}
