namespace Tolva2.Match;

/// <summary>Base class for objects that lie in the arena until a character takes them.</summary>
public abstract class Spawnable : Component
{
    const float ShrinkSeconds = 0.2f;

    public event Action<Spawnable>? Collected;

    /// <summary>The kind of object, or null if <see cref="SpawnManager"/> did not place it.</summary>
    public Spawnee? Spawnee { get; internal set; }

    /// <summary>Called to put the object into the arena.</summary>
    public virtual void OnSpawn(Vector2 place) => Position = place.WithZ(0);

    /// <summary>
    /// Called to remove an object that nobody took. Pooled objects are not destroyed, but return to their pool.
    /// </summary>
    public virtual void OnDespawn() => Object.Destroy();

    public void ShrinkAndDespawn()
    {
        Get<Collider>()?.Enabled = false;
        Tweens.Kill(Object, complete: true);
        Object.ScaleTo(0, ShrinkSeconds, Ease.InBack).OnComplete(OnDespawn);
    }

    protected void RaiseCollected() => Safely.Raise(Collected, this);
}

/// <summary>Base class for objects that can be pulled towards a point.</summary>
public abstract class AttractableSpawnable : Spawnable
{
    Vector2? _attractionCenter;
    float _attractionForce;

    /// <summary>Pulls the object towards a point until <see cref="TerminateAttractionForce"/> is called.</summary>
    /// <param name="force">Speed in world units per second.</param>
    public void ApplyAttractionForce(Vector2 center, float force) =>
        (_attractionCenter, _attractionForce) = (center, force);

    public void TerminateAttractionForce() => _attractionCenter = null;

    protected override void OnPhysicsStep()
    {
        if (_attractionCenter is { } center)
            Position = Position.MoveTowards(center.WithZ(0), _attractionForce * Clock.Step);
    }
}
