namespace Tolva2.Economy;

/// <summary>How the header shows that a balance changed. Without any choice, the new number is just there.</summary>
public readonly record struct CurrencyHudOptions
{
    const float DefaultDuration = 0.5f;

    /// <summary>Counts up, while coins fly into the header.</summary>
    public bool IsAnimated { get; init; }

    public float Duration { get; init; }

    /// <summary>Seconds until the coins fly, or until a chest opens.</summary>
    public float Delay { get; init; }

    /// <summary>All coins start here at once; otherwise they stream from the source.</summary>
    public bool UsesParticleBurst { get; init; }

    public Vector3 ParticleBurstPosition { get; init; }

    public SceneObject? ParticleStreamSource { get; init; }

    public static CurrencyHudOptions Default =>
        new() { Duration = DefaultDuration, UsesParticleBurst = true };

    public static CurrencyHudOptions NoAnimation => default;

    /// <summary>Nothing flies; the number runs to what the wallet holds.</summary>
    public static CurrencyHudOptions NumberAnimationOnly =>
        new() { IsAnimated = true, Duration = DefaultDuration };

    public static CurrencyHudOptions BurstParticles(SceneObject source, float delay = 0) =>
        BurstParticles(source.Position, delay);

    public static CurrencyHudOptions BurstParticles(Vector3 position, float delay = 0) =>
        Default with
        {
            IsAnimated = true,
            Delay = delay,
            ParticleBurstPosition = position,
        };
}
