using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Moves its object by a velocity after each physics step. Solid walls hold back the circles beside it, also while these
/// are switched off: they slide along and never pass, however fast they are.
/// </summary>
public sealed class Body : Component
{
    const int MostStrides = 1000;
    const int MostPushes = 8;
    const float ShortestStride = 0.01f;
    const float Slack = 0.0005f;
    const float LeastGain = 0.001f;

    readonly List<Collider> _ignored = [];

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>From now on the two pass through each other and hear nothing of each other.</summary>
    public void Ignore(Collider other)
    {
        _ignored.RemoveAll(static ignored => ignored.IsDestroyed);
        _ignored.Add(other);
    }

    public bool Ignores(Collider other) => _ignored.Contains(other);

    protected override void OnEnabled() => ContactStep.Bodies.Add(this);

    protected override void OnDisabled() => ContactStep.Bodies.Remove(this);

    internal void Move(float seconds)
    {
        var way = Velocity * seconds;
        foreach (var component in Object.Components)
            if (component is CircleCollider { IsDestroyed: false } circle)
                way = HoldBack(circle, way);
        if (way != Vector2.Zero)
            Position += way.WithZ(0);
    }

    /// <summary>Goes in strides that are shorter than the circle, and steps back from the walls after each.</summary>
    Vector2 HoldBack(CircleCollider circle, Vector2 way)
    {
        var start = circle.Shape.Start;
        var at = LeaveWalls(circle, start);
        var longest = MathF.Max(ShortestStride, circle.Thickness / 2);
        var strides = Math.Max(1, (int)MathF.Ceiling(way.Length() / longest));
        for (var left = Math.Min(strides, MostStrides); left > 0; left--)
            at = Stride(circle, at, way / strides);
        return at - start;
    }

    /// <summary>Brings the circle back to the free side of a surface that has come to lie over it.</summary>
    Vector2 LeaveWalls(CircleCollider circle, Vector2 at)
    {
        foreach (var wall in ContactStep.Walls)
            if (
                IsHeldBy(wall, circle)
                && wall.Encloses(at)
                && wall.Shape.TryNearest(at, float.MaxValue, out var edge)
            )
                at = edge + (edge - at).NormalizedOrZero() * (circle.Thickness + wall.Thickness);
        return at;
    }

    Vector2 Stride(CircleCollider circle, Vector2 from, Vector2 way)
    {
        var to = from + way;
        var pushes = 0;
        for (; pushes < MostPushes && PushOfDeepest(circle, to) is { } push; pushes++)
            to += push;
        if (IsBarred(circle, new(from, to)))
            return from;
        // Between two walls it would squeeze itself in or tremble; only who is in a wall already must get out.
        var isStuck =
            pushes == MostPushes
            || (pushes > 0 && Vector2.Dot(to - from, way) < LeastGain * way.LengthSquared());
        return isStuck && PushOfDeepest(circle, from) is null ? from : to;
    }

    /// <summary>The way out of the wall into which the circle reaches deepest.</summary>
    Vector2? PushOfDeepest(CircleCollider circle, Vector2 at)
    {
        Vector2? push = null;
        var deepest = Slack;
        foreach (var wall in ContactStep.Walls)
        {
            var reach = circle.Thickness + wall.Thickness;
            if (
                !IsHeldBy(wall, circle)
                || !wall.Shape.TryNearest(at, reach - deepest, out var nearest)
            )
                continue;
            deepest = reach - Vector2.Distance(at, nearest);
            push = (at - nearest).NormalizedOrZero() * deepest;
        }
        return push;
    }

    bool IsBarred(CircleCollider circle, Edge way)
    {
        foreach (var wall in ContactStep.Walls)
            if (IsHeldBy(wall, circle) && wall.Shape.Crossing(way, 0) <= 1)
                return true;
        return false;
    }

    bool IsHeldBy(WallCollider wall, CircleCollider circle) =>
        ContactLayers.Meet(wall.Object.Layer, circle.Object.Layer) && !Ignores(wall);
}
