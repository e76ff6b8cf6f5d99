namespace Tolva2.Engine;

/// <summary>Pulls the particles of the emitter on its object, or above it, to where it is.</summary>
public sealed class ParticleAttractor : Component
{
    /// <summary>Growth of the speed in a second.</summary>
    public float Acceleration { get; set; }

    /// <summary>Whoever comes so near has arrived, and is gone.</summary>
    public float Radius { get; set; } = 0.3f;
}
