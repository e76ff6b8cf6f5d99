namespace Tolva2.Match;

/// <summary>Moves its object behind a target. The larger the distance, the faster the object moves.</summary>
public sealed class Follow : Component
{
    const float Height = -0.5f;

    public SceneObject? Target { get; set; }

    /// <summary>Squared distance to the target at which the object stops.</summary>
    public float Offset { get; set; } = 1.5f;

    protected override void OnPhysicsStep()
    {
        if (!Target.IsAlive())
            return;
        var distance = Vector3.DistanceSquared(Position, Target.Position);
        if (distance <= Offset)
            return;
        var lerpFactor = Math.Clamp(distance * Clock.Delta, 0, 1);
        Position = Vector2.Lerp(Position.XY(), Target.Position.XY(), lerpFactor).WithZ(Height);
        FaceTarget(Target);
    }

    /// <summary>Moves the object right behind its target at once.</summary>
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
