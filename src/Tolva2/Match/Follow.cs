namespace Tolva2.Match;

/// <summary>Trails behind another object, the faster the farther it lags.</summary>
public sealed class Follow : Component
{
    const float Height = -0.5f;

    public SceneObject? Target { get; set; }

    /// <summary>Compared with the squared distance.</summary>
    public float Offset { get; set; } = 1.5f;

    protected override void OnPhysicsStep()
    {
        if (!Target.IsAlive())
            return;
        var distance = Vector3.DistanceSquared(Position, Target.Position);
        if (distance <= Offset)
            return;
        var share = Math.Clamp(distance * Clock.Delta, 0, 1);
        Position = Vector2.Lerp(Position.XY(), Target.Position.XY(), share).WithZ(Height);
        FaceTarget(Target);
    }

    /// <summary>Stands right behind its target at once.</summary>
    public void ForceImmediateCatchup()
    {
        if (!Target.IsAlive())
            return;
        Position = (Target.Position.XY() - Offset * Target.Up.XY()).WithZ(Height);
        FaceTarget(Target);
    }

    void FaceTarget(SceneObject target) =>
        Object.DegreesAboutZ = (target.Position - Position).XY().AngleInDegrees() - 90;
}
