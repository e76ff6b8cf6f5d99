namespace Tolva2.Match;

/// <summary>Something that lies in the arena until a character takes it.</summary>
public abstract class Spawnable : Component
{
    const float ShrinkSeconds = 0.2f;

    public event Action<Spawnable>? Collected;

    /// <summary>The kind that it was made for.</summary>
    public Spawnee? Spawnee { get; internal set; }

    /// <summary>It comes into the arena, at this place.</summary>
    public virtual void OnSpawn(Vector2 place) => Position = place.WithZ(0);

    /// <summary>Nobody took it, and it has to go. What comes from a pool goes back there.</summary>
    public virtual void OnDespawn() => Object.Destroy();

    /// <summary>The same before the eyes of the player.</summary>
    public void ShrinkAndDespawn()
    {
        Get<Collider>()?.Enabled = false;
        Tweens.Kill(Object, complete: true);
        Object.ScaleTo(0, ShrinkSeconds, Ease.InBack).OnComplete(OnDespawn);
    }

    protected void RaiseCollected() => Safely.Raise(Collected, this);
}

/// <summary>Something that can be pulled through the arena.</summary>
public abstract class AttractableSpawnable : Spawnable
{
    Vector2? _attractionCenter;
    float _attractionForce;

    /// <param name="force">In arena units a second.</param>
    public void ApplyAttractionForce(Vector2 center, float force) =>
        (_attractionCenter, _attractionForce) = (center, force);

    public void TerminateAttractionForce() => _attractionCenter = null;

    protected override void OnPhysicsStep()
    {
        if (_attractionCenter is { } center)
            Position = Position.MoveTowards(center.WithZ(0), _attractionForce * Clock.Step);
    }
}
