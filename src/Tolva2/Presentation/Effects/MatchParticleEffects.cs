using Tolva2.Scenery;
using static Tolva2.Presentation.ParticleSprays;

namespace Tolva2.Presentation;

/// <summary>Prefabs of the particle effects in the arena. Lengths are in world units.</summary>
static class MatchParticleEffects
{
    public static readonly Template OnOwnLand = MakeStream(
        particlesPerSecond: 14,
        MakeDropParticles(size: (0.22f, 0.42f), speed: (0.2f, 0.8f), life: (0.35f, 0.6f))
    );

    public static readonly Template OnEnemyLand = MakeStream(
        particlesPerSecond: 26,
        MakeDropParticles(size: (0.25f, 0.5f), speed: (1.5f, 3), life: (0.3f, 0.55f))
    );

    /// <summary>Replaces <see cref="OnOwnLand"/> if <see cref="GameplayVfxConfig.IsZoneVFXV3"/> is on.</summary>
    public static readonly Template OnOwnLandV2 = MakeStream(
        particlesPerSecond: 6,
        MakeStarParticles(size: (0.65f, 0.95f), speed: (0.2f, 0.8f), life: (0.5f, 0.8f))
    );

    /// <summary>Replaces <see cref="OnEnemyLand"/> if <see cref="GameplayVfxConfig.IsZoneVFXV3"/> is on.</summary>
    public static readonly Template OnEnemyLandV2 = MakeStream(
        particlesPerSecond: 20,
        MakeChunkParticles(size: (0.2f, 0.45f), speed: (2, 4), life: (0.3f, 0.5f))
    );

    public static readonly Template OutsideZone = MakeStream(
        particlesPerSecond: 10,
        MakePuffParticles(size: (0.4f, 0.7f), speed: 0.4f, life: (0.4f, 0.7f))
    );

    /// <summary>Tail of an opponent that follows its killer.</summary>
    public static readonly Template TrainWagon = MakeStream(
        particlesPerSecond: 8,
        MakeDropParticles(size: (0.3f, 0.5f), speed: 0.2f, life: (0.2f, 0.4f))
    );

    /// <summary>Stars that keep appearing around a pickup in the arena.</summary>
    public static readonly Template PickupGlitter = MakeStream(
        particlesPerSecond: 6,
        MakeStarParticles(size: (0.25f, 0.5f), speed: (0.3f, 1.2f), life: (0.6f, 1.1f)),
        radius: 1.3f
    );

    public static readonly Template PowerUpStart = MakeBurst(
        count: 14,
        MakeStarParticles(size: (0.9f, 1.7f), speed: (12, 22), life: (0.5f, 0.8f))
    );

    public static readonly Template LoopBurstTiny = MakeLoopBurst(5, speed: (1.2f, 4.2f));
    public static readonly Template LoopBurstSmall = MakeLoopBurst(7, speed: (3, 7));
    public static readonly Template LoopBurstMedium = MakeLoopBurst(9, speed: (5, 11));
    public static readonly Template LoopBurstBig = MakeLoopBurst(12, speed: (7, 16));

    /// <summary>Death of a character: its cube breaks into pieces.</summary>
    public static readonly Template Death = MakeBurst(
        count: 30,
        MakeChunkParticles(size: (0.4f, 1), speed: (5, 18), life: (0.6f, 1.2f))
    );

    /// <summary>Splash where a character has run over an opponent's trail.</summary>
    public static readonly Template CutTrail = MakeBurst(
        count: 12,
        MakeDropParticles(size: (0.5f, 1.1f), speed: (16, 26), life: (0.3f, 0.45f))
    );

    public static readonly Template Spawn = MakeBurst(
        count: 10,
        MakePuffParticles(size: (0.6f, 1.1f), speed: (4, 7), life: (0.3f, 0.5f))
    );

    public static readonly Template Revive = MakeBurst(
        count: 18,
        MakeStarParticles(size: (0.5f, 0.9f), speed: (6, 12), life: (0.6f, 1))
    );

    public static readonly Template CrownShine = MakeBurst(
        count: 10,
        MakeStarParticles(size: (0.3f, 0.6f), speed: (3, 6), life: (0.4f, 0.7f))
    );

    public static readonly Template ShieldBreaks = MakeBurst(
        count: 18,
        MakeDropParticles(size: (0.25f, 0.5f), speed: (6, 10), life: (0.3f, 0.6f))
    );

    /// <summary>Burst at the place of a pickup that was taken.</summary>
    public static readonly Template PickupTaken = MakeBurst(
        count: 10,
        MakeStarParticles(size: (0.8f, 1.4f), speed: (8, 16), life: (0.4f, 0.7f))
    );

    /// <summary>Drops of paint that jump up from land which the player has just won.</summary>
    public static readonly ParticleSpray Paint = new(
        MakeDropParticles(size: (0.2f, 0.5f), speed: (2, 8), life: (1.2f, 1.8f)) with
        {
            SizeOverLife = new((0, 1), (1, 0)),
        }
    );

    /// <summary>Returns a prefab for particles that keep appearing.</summary>
    static Template MakeStream(
        float particlesPerSecond,
        ParticleSettings particles,
        float radius = 0.35f
    ) =>
        MakeGroundEffectTemplate(
            new ParticleSpray(particles)
            {
                ParticlesPerSecond = particlesPerSecond,
                Radius = radius,
                ExtraLightness = (0.2f, 0.6f),
            }
        );

    static Template MakeLoopBurst(int count, RandomRange speed) =>
        MakeBurst(count, MakeDropParticles(size: (0.25f, 0.65f), speed, life: (0.4f, 0.8f)));

    /// <summary>
    /// Returns a prefab for particles that fly out of one point. Trails stay visible on them, because they kill.
    /// </summary>
    static Template MakeBurst(int count, ParticleSettings particles) =>
        PlayerVfxInstanceView.MakeTemplate(
            ArenaRenderQueues.MarkedArea,
            new ParticleSpray(particles) { BurstCount = count }
        );
}
