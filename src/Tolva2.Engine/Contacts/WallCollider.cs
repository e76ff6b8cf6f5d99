namespace Tolva2.Engine;

/// <summary>Base class for colliders that can block the movement of a <see cref="PhysicsBody"/>.</summary>
public abstract class WallCollider : Collider
{
    /// <summary>Whether bodies slide along the collider instead of passing through it.</summary>
    public bool BlocksMovement { get; set; }
}
