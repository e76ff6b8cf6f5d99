using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A straight line between two points, which may be equal.</summary>
readonly record struct LineSegment(Vector2 From, Vector2 To)
{
    const float Epsilon = 1e-12f;

    public Bounds Bounds => new(Vector2.Min(From, To), Vector2.Max(From, To));

    public Vector2 ClosestPoint(Vector2 point)
    {
        var way = To - From;
        var length = way.LengthSquared();
        return length < Epsilon
            ? From
            : From + way * Math.Clamp(Vector2.Dot(point - From, way) / length, 0, 1);
    }

    /// <summary>Whether a horizontal ray that goes from the point to the right crosses this line.</summary>
    public bool CrossesRayToRight(Vector2 point) =>
        From.Y > point.Y != To.Y > point.Y
        && point.X < (To.X - From.X) * (point.Y - From.Y) / (To.Y - From.Y) + From.X;

    public bool IsWithin(float distance, LineSegment other)
    {
        var limit = distance * distance;
        return Vector2.DistanceSquared(From, other.ClosestPoint(From)) <= limit
            || Vector2.DistanceSquared(To, other.ClosestPoint(To)) <= limit
            || Vector2.DistanceSquared(other.From, ClosestPoint(other.From)) <= limit
            || Vector2.DistanceSquared(other.To, ClosestPoint(other.To)) <= limit
            || GetCrossingFraction(other) <= 1;
    }

    /// <summary>Returns how far along this line it crosses the other one, from 0 to 1, or more than 1 if it does not.</summary>
    public float GetCrossingFraction(LineSegment other)
    {
        var (way, otherWay) = (To - From, other.To - other.From);
        var turn = Maths.Cross(way, otherWay);
        if (MathF.Abs(turn) < Epsilon)
            return float.MaxValue;
        var share = Maths.Cross(other.From - From, otherWay) / turn;
        var otherShare = Maths.Cross(other.From - From, way) / turn;
        return share >= 0 && otherShare is >= 0 and <= 1 ? share : float.MaxValue;
    }

    /// <summary>
    /// Returns how far along this line it first comes within a radius of the other one, from 0 to 1, or more than 1 if it does
    /// not. This line must start farther away than that.
    /// </summary>
    public float GetCrossingFraction(LineSegment other, float thickness)
    {
        var share = GetCrossingFraction(other);
        if (thickness <= 0)
            return share;
        var way = (other.To - other.From).NormalizedOrZero() * thickness;
        var side = new Vector2(-way.Y, way.X);
        share = MathF.Min(share, GetCrossingFraction(new(other.From + side, other.To + side)));
        share = MathF.Min(share, GetCrossingFraction(new(other.From - side, other.To - side)));
        return MathF.Min(
            share,
            MathF.Min(
                GetCrossingFraction(other.From, thickness),
                GetCrossingFraction(other.To, thickness)
            )
        );
    }

    float GetCrossingFraction(Vector2 centre, float radius)
    {
        var (way, offset) = (To - From, From - centre);
        var (a, b) = (way.LengthSquared(), Vector2.Dot(offset, way));
        var root = b * b - a * (offset.LengthSquared() - radius * radius);
        if (a < Epsilon || root < 0 || b > 0)
            return float.MaxValue;
        return (-b - MathF.Sqrt(root)) / a;
    }
}
