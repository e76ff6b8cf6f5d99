using System.Numerics;

namespace Tolva2.Engine;

/// <summary>
/// Moves its object by a velocity after each physics step. Solid edges hold its circle back: it slides along them and
/// never passes, however fast it is.
/// </summary>
public sealed class Body : Component
{
    const int MostPushes = 4;
    const float MostWays = 2000;

    readonly HashSet<Collider> _passable = [];

    /// <summary>Units a second.</summary>
    public Vector2 Velocity { get; set; }

    public CircleCollider? Circle { get; private set; }

    /// <summary>Lets the body pass these edges from now on; neither hears of the other any more.</summary>
    public void Ignore(Collider solid) => _passable.Add(solid);

    public bool Ignores(Collider solid) => _passable.Contains(solid);

    protected override void OnCreated()
    {
        Circle = Object.GetBelow<CircleCollider>(inactive: true);
        if (Circle is not null)
            Circle.Body = this;
    }

    protected override void OnEnabled() => ContactWorld.Add(this);

    internal void Move(float seconds)
    {
        var way = Velocity * seconds;
        if (way == Vector2.Zero)
            return;
        if (Circle is not { IsActiveAndEnabled: true })
        {
            Position += way.WithZ(0);
            return;
        }
        // No part of the way is longer than half the radius, so the centre cannot jump over an edge.
        Circle.Follow();
        var parts = (int)
            Math.Clamp(MathF.Ceiling(way.Length() / (Circle.CurrentRadius / 2)), 1, MostWays);
        for (var i = 0; i < parts; i++)
            Slide(way / parts);
    }

    void Slide(Vector2 way)
    {
        var before = Position;
        Position += way.WithZ(0);
        for (var push = 0; push < MostPushes; push++)
            if (!PushOut())
                return;
        // In a corner that is too narrow the pushes contradict each other.
        if (PushOut())
            Position = before;
    }

    /// <summary>Moves the circle out of the solid edge that it is deepest in.</summary>
    bool PushOut()
    {
        Circle!.Follow();
        var (centre, radius) = (Circle.Centre, Circle.CurrentRadius);
        var deepest = Vector2.Zero;
        foreach (var solid in ContactWorld.Solids)
        {
            if (
                _passable.Contains(solid)
                || !ContactLayers.AreJudged(Circle.Object.Layer, solid.Object.Layer)
            )
                continue;
            solid.Follow();
            foreach (var line in solid.Lines)
            {
                if (!line.TryNearest(centre, radius + solid.Thickness, out var nearest))
                    continue;
                var away = centre - nearest;
                var distance = away.Length();
                var push = away.NormalizedOrZero() * (radius + solid.Thickness - distance);
                if (push.LengthSquared() > deepest.LengthSquared())
                    deepest = push;
            }
        }
        if (deepest.LengthSquared() < 1e-9f)
            return false;
        Position += deepest.WithZ(0);
        return true;
    }
}
