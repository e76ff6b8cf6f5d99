namespace Tolva2.Engine;

/// <summary>
/// Moves its object at a velocity, at the end of each physics step. Colliders that block movement stop the object's circle
/// colliders, even disabled ones: these slide along the wall and never pass through it, however fast they are.
/// </summary>
public sealed class PhysicsBody : Component
{
    const int MaxSubsteps = 1000;
    const int MaxPushes = 8;
    const float MinSubstepLength = 0.01f;
    const float PenetrationTolerance = 0.0005f;
    const float MinProgressFraction = 0.001f;

    readonly List<Collider> _ignored = [];

    /// <summary>Velocity in world units per second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Lets the body pass through a collider from now on, without contact callbacks for either of them.</summary>
    public void IgnoreCollisionsWith(Collider other)
    {
        _ignored.RemoveAll(static ignored => ignored.IsDestroyed);
        _ignored.Add(other);
    }

    public bool IgnoresCollisionsWith(Collider other) => _ignored.Contains(other);

    protected override void OnEnabled() => PhysicsWorld.Bodies.Add(this);

    protected override void OnDisabled() => PhysicsWorld.Bodies.Remove(this);

    internal void Move(float seconds)
    {
        var movement = Velocity * seconds;
        foreach (var component in Object.Components)
            if (component is CircleCollider { IsDestroyed: false } circle)
                movement = SlideAlongWalls(circle, movement);
        if (movement != Vector2.Zero)
            Position += movement.WithZ(0);
    }

    /// <summary>
    /// Returns how far the circle gets. Moves it in steps of at most half its radius, and out of walls after each step.
    /// </summary>
    Vector2 SlideAlongWalls(CircleCollider circle, Vector2 movement)
    {
        var start = circle.WorldEdges.Start;
        var at = MoveOutOfWalls(circle, start);
        var maxLength = MathF.Max(MinSubstepLength, circle.EdgeRadius / 2);
        var substeps = Math.Max(1, (int)MathF.Ceiling(movement.Length() / maxLength));
        for (var left = Math.Min(substeps, MaxSubsteps); left > 0; left--)
            at = MoveSubstep(circle, at, movement / substeps);
        return at - start;
    }

    /// <summary>Moves the circle to the edge of a wall that encloses its centre, because the wall has appeared there.</summary>
    Vector2 MoveOutOfWalls(CircleCollider circle, Vector2 position)
    {
        foreach (var wall in PhysicsWorld.BlockingWalls)
            if (
                IsBlockedBy(wall, circle)
                && wall.Encloses(position)
                && wall.WorldEdges.TryGetClosestPoint(position, float.MaxValue, out var edge)
            )
                position =
                    edge
                    + (edge - position).NormalizedOrZero() * (circle.EdgeRadius + wall.EdgeRadius);
        return position;
    }

    Vector2 MoveSubstep(CircleCollider circle, Vector2 from, Vector2 movement)
    {
        var to = from + movement;
        var pushes = 0;
        for (; pushes < MaxPushes && GetPushOutOfDeepestWall(circle, to) is { } push; pushes++)
            to += push;
        if (CrossesWall(circle, new(from, to)))
            return from;
        // Do not squeeze between two walls, or tremble there. A circle that already overlaps a wall must move to get out.
        var isStuck =
            pushes == MaxPushes
            || (
                pushes > 0
                && Vector2.Dot(to - from, movement) < MinProgressFraction * movement.LengthSquared()
            );
        return isStuck && GetPushOutOfDeepestWall(circle, from) is null ? from : to;
    }

    /// <summary>Returns the movement that takes the circle out of the wall it overlaps most, or null if there is none.</summary>
    Vector2? GetPushOutOfDeepestWall(CircleCollider circle, Vector2 position)
    {
        Vector2? push = null;
        var deepest = PenetrationTolerance;
        foreach (var wall in PhysicsWorld.BlockingWalls)
        {
            var reach = circle.EdgeRadius + wall.EdgeRadius;
            if (
                !IsBlockedBy(wall, circle)
                || !wall.WorldEdges.TryGetClosestPoint(position, reach - deepest, out var nearest)
            )
                continue;
            deepest = reach - Vector2.Distance(position, nearest);
            push = (position - nearest).NormalizedOrZero() * deepest;
        }
        return push;
    }

    bool CrossesWall(CircleCollider circle, LineSegment path)
    {
        foreach (var wall in PhysicsWorld.BlockingWalls)
            if (IsBlockedBy(wall, circle) && wall.WorldEdges.GetFirstCrossingFraction(path, 0) <= 1)
                return true;
        return false;
    }

    bool IsBlockedBy(WallCollider wall, CircleCollider circle) =>
        ContactLayers.CanTouch(wall.Object.Layer, circle.Object.Layer)
        && !IgnoresCollisionsWith(wall);
}
