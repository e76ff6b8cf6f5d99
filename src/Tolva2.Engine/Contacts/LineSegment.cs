namespace Tolva2.Engine;

/// <summary>A straight line between two points, which may be equal.</summary>
readonly record struct LineSegment(Vector2 From, Vector2 To)
{
    const float Epsilon = 1e-12f;

    public Bounds Bounds => new(Vector2.Min(From, To), Vector2.Max(From, To));

    public Vector2 ClosestPoint(Vector2 point)
    {
        var direction = To - From;
        var length = direction.LengthSquared();
        return length < Epsilon
            ? From
            : From + direction * Math.Clamp(Vector2.Dot(point - From, direction) / length, 0, 1);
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
        var (direction, otherDirection) = (To - From, other.To - other.From);
        var turn = Maths.Cross(direction, otherDirection);
        if (MathF.Abs(turn) < Epsilon)
            return float.MaxValue;
        var fraction = Maths.Cross(other.From - From, otherDirection) / turn;
        var otherFraction = Maths.Cross(other.From - From, direction) / turn;
        return fraction >= 0 && otherFraction is >= 0 and <= 1 ? fraction : float.MaxValue;
    }

    /// <summary>
    /// Returns how far along this line it first comes within a radius of the other one, from 0 to 1, or more than 1 if it does
    /// not. This line must start farther away than that.
    /// </summary>
    public float GetCrossingFraction(LineSegment other, float radius)
    {
        var fraction = GetCrossingFraction(other);
        if (radius <= 0)
            return fraction;
        var direction = (other.To - other.From).NormalizedOrZero() * radius;
        var side = new Vector2(-direction.Y, direction.X);
        fraction = MathF.Min(
            fraction,
            GetCrossingFraction(new(other.From + side, other.To + side))
        );
        fraction = MathF.Min(
            fraction,
            GetCrossingFraction(new(other.From - side, other.To - side))
        );
        return MathF.Min(
            fraction,
            MathF.Min(
                GetCrossingFraction(other.From, radius),
                GetCrossingFraction(other.To, radius)
            )
        );
    }

    float GetCrossingFraction(Vector2 centre, float radius)
    {
        var (direction, offset) = (To - From, From - centre);
        var (a, b) = (direction.LengthSquared(), Vector2.Dot(offset, direction));
        var root = b * b - a * (offset.LengthSquared() - radius * radius);
        if (a < Epsilon || root < 0 || b > 0)
            return float.MaxValue;
        return (-b - MathF.Sqrt(root)) / a;
    }
}
