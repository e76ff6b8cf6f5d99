namespace Tolva2.Engine;

/// <summary>Methods for cubic Bézier curves, which lead from p0 to p3 and have the control points p1 and p2.</summary>
[UnusedInGame(Reason = "no object moves along such a curve")]
public static class Bezier
{
    /// <summary>Largest number of lines by which a curve is measured. More would only add rounding errors.</summary>
    const int MaxSubDivisions = 1 << 16;

    public static Vector3 GetPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var rest = 1 - t;
        return rest * rest * rest * p0
            + 3 * rest * rest * t * p1
            + 3 * rest * t * t * p2
            + t * t * t * p3;
    }

    public static Vector3 GetFirstDerivative(
        Vector3 p0,
        Vector3 p1,
        Vector3 p2,
        Vector3 p3,
        float t
    )
    {
        t = Math.Clamp(t, 0, 1);
        var rest = 1 - t;
        return 3 * rest * rest * (p1 - p0) + 6 * rest * t * (p2 - p1) + 3 * t * t * (p3 - p2);
    }

    /// <summary>
    /// Returns the length of the curve, measured in ever smaller steps until it changes by no more than the precision.
    /// </summary>
    public static float GetBezierLength(
        Vector3 p0,
        Vector3 p1,
        Vector3 p2,
        Vector3 p3,
        float precision
    )
    {
        var (before, length) = (0f, Vector3.Distance(p0, p3));
        for (
            var steps = 2;
            Math.Abs(length - before) > precision && steps <= MaxSubDivisions;
            steps *= 2
        )
            (before, length) = (length, GetBezierLength(p0, p1, p2, p3, steps));
        return length;
    }

    public static float GetBezierLength(
        Vector3 p0,
        Vector3 p1,
        Vector3 p2,
        Vector3 p3,
        int subDivisions
    )
    {
        var (length, at) = (0f, p0);
        for (var i = 1; i <= subDivisions; i++)
        {
            var next = GetPoint(p0, p1, p2, p3, (float)i / subDivisions);
            length += Vector3.Distance(at, next);
            at = next;
        }
        return length;
    }
}
