namespace Tolva2.Economy;

/// <summary>Says how the header shows a changed balance. By default, the new number appears without an animation.</summary>
public readonly record struct CurrencyHudOptions
{
    const float DefaultDuration = 0.5f;

    /// <summary>Whether the header counts to the new balance. If false, the new number appears at once.</summary>
    public bool IsAnimated { get; init; }

    public float Duration { get; init; }

    /// <summary>Seconds until coins start to fly to the header, or until a chest opens.</summary>
    public float Delay { get; init; }

    /// <summary>
    /// Whether all coins start at once at <see cref="ParticleBurstPosition"/>. If false, they start one by one at
    /// <see cref="ParticleStreamSource"/>.
    /// </summary>
    public bool UsesParticleBurst { get; init; }

    public Vector3 ParticleBurstPosition { get; init; }

    public SceneObject? ParticleStreamSource { get; init; }

    public static CurrencyHudOptions Default =>
        new() { Duration = DefaultDuration, UsesParticleBurst = true };

    public static CurrencyHudOptions NoAnimation => default;

    /// <summary>Counts to the new balance, but no coins fly to the header.</summary>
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
