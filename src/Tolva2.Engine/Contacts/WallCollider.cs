namespace Tolva2.Engine;

/// <summary>A shape that can hold bodies back.</summary>
public abstract class WallCollider : Collider
{
    /// <summary>Bodies slide along it and never pass. Otherwise they only notice it.</summary>
    public bool BlocksMovement { get; set; }
}
