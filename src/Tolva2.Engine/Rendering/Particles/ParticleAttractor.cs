namespace Tolva2.Engine;

/// <summary>Pulls particles to its position. Add it to the object of the <see cref="ParticleEmitter"/> or to a child.</summary>
public sealed class ParticleAttractor : Component
{
    /// <summary>How much faster a particle gets per second, in world units per second. 0 turns the attractor off.</summary>
    public float Acceleration { get; set; }

    /// <summary>Distance at which a particle has arrived and disappears, in world units.</summary>
    public float Radius { get; set; } = 0.3f;
}
