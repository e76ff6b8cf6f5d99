using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Presentation.ParticleSprays;

namespace Tolva2.Presentation;

/// <summary>Prefabs of the particle effects in the arena. Lengths are in world units.</summary>
static class MatchParticleEffects
{
    public static readonly Template OnOwnLand = MakeGroundEffectTemplate(
        new ParticleSpray(
            MakeDropParticles(size: (0.22f, 0.42f), speed: (0.2f, 0.8f), life: (0.35f, 0.6f))
        )
        {
            ParticlesPerSecond = 14,
            Radius = 0.35f,
            ExtraLightness = (0.25f, 0.5f),
        }
    );

    public static readonly Template OnEnemyLand = MakeGroundEffectTemplate(
        new ParticleSpray(
            MakeDropParticles(size: (0.25f, 0.5f), speed: (1.5f, 3), life: (0.3f, 0.55f))
        )
        {
            ParticlesPerSecond = 26,
            Radius = 0.3f,
        }
    );

    /// <summary>Replaces <see cref="OnOwnLand"/> if <see cref="GameplayVfxConfig.IsZoneVFXV3"/> is on.</summary>
    public static readonly Template OnOwnLandV2 = MakeGroundEffectTemplate(
        new ParticleSpray(
            MakeStarParticles(size: (0.65f, 0.95f), speed: (0.2f, 0.8f), life: (0.5f, 0.8f))
        )
        {
            ParticlesPerSecond = 6,
            Radius = 0.4f,
            ExtraLightness = (0.5f, 0.8f),
        }
    );

    /// <summary>Replaces <see cref="OnEnemyLand"/> if <see cref="GameplayVfxConfig.IsZoneVFXV3"/> is on.</summary>
    public static readonly Template OnEnemyLandV2 = MakeGroundEffectTemplate(
        new ParticleSpray(
            MakeChunkParticles(size: (0.2f, 0.45f), speed: (2, 4), life: (0.3f, 0.5f))
        )
        {
            ParticlesPerSecond = 20,
            Radius = 0.3f,
        }
    );

    public static readonly Template OutsideZone = MakeGroundEffectTemplate(
        new ParticleSpray(MakePuffParticles(size: (0.4f, 0.7f), speed: 0.4f, life: (0.4f, 0.7f)))
        {
            ParticlesPerSecond = 10,
            ExtraLightness = 0.5f,
        }
    );

    /// <summary>Tail of an opponent that follows its killer. The drops overlap, so that they do not look like crumbs.</summary>
    public static readonly Template TrainWagon = MakeGroundEffectTemplate(
        new ParticleSpray(
            new(ParticleSprites.Flame)
            {
                Size = 0.6f,
                LifetimeSeconds = 0.1f,
                SizeOverLife = new((0, 1), (1, 0.55f)),
            }
        )
        {
            ParticlesPerSecond = 90,
            ExtraLightness = 0.2f,
        }
    );

    /// <summary>Below the characters, so that it does not hide the power-up itself, for example a shield or flames.</summary>
    public static readonly Template PowerUpStart = MakeBurstTemplate(
        MakeRaySpray(size: 17, seconds: 0.5f).MovingWithCharacter(),
        new ParticleSpray(
            MakeStarParticles(size: (0.9f, 1.7f), speed: (12, 22), life: (0.5f, 0.8f))
        )
        {
            BurstCount = 14,
            ExtraLightness = (0.2f, 0.8f),
        }.MovingWithCharacter()
    );

    public static readonly Template LoopBurstTiny = MakeGroundEffectTemplate(
        MakeRaySpray(size: 2.5f, seconds: 0.55f),
        new ParticleSpray(
            MakeDropParticles(size: (0.25f, 0.65f), speed: (1.2f, 4.2f), life: (0.4f, 0.8f))
        )
        {
            BurstCount = 5,
            ExtraLightness = (0, 0.3f),
        }
    );

    // Larger loops need no drops around the character, because drops of paint fly to it from the whole land.
    public static readonly Template LoopBurstSmall = MakeLoopBurstTemplate(size: 5);
    public static readonly Template LoopBurstMedium = MakeLoopBurstTemplate(size: 8);
    public static readonly Template LoopBurstBig = MakeLoopBurstTemplate(size: 12);

    /// <summary>Death of a character: its cube breaks into pieces over a splash of paint.</summary>
    public static readonly Template Death = MakeBurstTemplate(
        new ParticleSpray(MakePuffParticles(size: 7, speed: 0, life: 0.3f))
        {
            BurstCount = 1,
            ExtraLightness = 0.85f,
        },
        MakeRaySpray(size: 8, seconds: 0.5f),
        new ParticleSpray(MakeDropParticles(size: (0.3f, 0.8f), speed: (5, 18), life: (0.5f, 0.9f)))
        {
            BurstCount = 24,
        },
        new ParticleSpray(MakeChunkParticles(size: (0.5f, 1), speed: (6, 18), life: (0.7f, 1.2f)))
        {
            BurstCount = 14,
        }
    );

    /// <summary>
    /// Splash at the place where a character has run over an opponent's trail and killed the opponent. It flies apart so fast that
    /// the ground around the character stays visible.
    /// </summary>
    public static readonly Template CutTrail = MakeBurstTemplate(
        new ParticleSpray(
            MakeDropParticles(size: (0.5f, 1.1f), speed: (16, 26), life: (0.3f, 0.45f)) with
            {
                Picture = ParticleSprites.GlossyDrop,
            }
        )
        {
            BurstCount = 12,
            Material = ParticleSprites.RimMaterial,
        }
    );

    public static readonly Template Spawn = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.GroundEffect,
        MakeRaySpray(size: 5, seconds: 0.5f),
        new ParticleSpray(MakePuffParticles(size: (0.6f, 1.1f), speed: (4, 7), life: (0.3f, 0.5f)))
        {
            BurstCount = 10,
            ExtraLightness = 0.7f,
        }
    );

    public static readonly Template Revive = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        MakeRaySpray(size: 7, seconds: 0.7f).MovingWithCharacter(),
        new ParticleSpray(MakeStarParticles(size: (0.5f, 0.9f), speed: (6, 12), life: (0.6f, 1)))
        {
            BurstCount = 18,
            ExtraLightness = (0.3f, 0.8f),
        }.MovingWithCharacter()
    );

    public static readonly Template CrownShine = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        new ParticleSpray(MakeStarParticles(size: (0.3f, 0.6f), speed: (3, 6), life: (0.4f, 0.7f)))
        {
            BurstCount = 10,
            ExtraLightness = (0, 0.6f),
        }
    );

    public static readonly Template ShieldBreaks = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        MakeRaySpray(size: 5, seconds: 0.4f),
        new ParticleSpray(
            MakeDropParticles(size: (0.25f, 0.5f), speed: (6, 10), life: (0.3f, 0.6f))
        )
        {
            BurstCount = 18,
            ExtraLightness = (0.3f, 0.8f),
        }
    );

    /// <summary>Stars that keep appearing around a pickup in the arena.</summary>
    public static readonly Template PickupGlitter = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        new ParticleSpray(
            MakeStarParticles(size: (0.25f, 0.5f), speed: (0.3f, 1.2f), life: (0.6f, 1.1f))
        )
        {
            ParticlesPerSecond = 6,
            Radius = 1.3f,
            ExtraLightness = (0.2f, 0.8f),
        }
    );

    /// <summary>Burst at the place of a pickup that was taken. Below the characters, so that it hides nobody.</summary>
    public static readonly Template PickupTaken = MakeBurstTemplate(
        MakeRaySpray(size: 10, seconds: 0.45f),
        new ParticleSpray(MakeStarParticles(size: (0.8f, 1.4f), speed: (8, 16), life: (0.4f, 0.7f)))
        {
            BurstCount = 10,
            ExtraLightness = (0, 0.5f),
        }
    );

    /// <summary>Drops of paint that jump up from land which the player has just won.</summary>
    public static readonly ParticleSpray Paint = new(
        MakeDropParticles(size: (0.2f, 0.5f), speed: (2, 8), life: (1.2f, 1.8f)) with
        {
            Picture = ParticleSprites.GlossyDrop,
            SizeOverLife = new((0, 1), (1, 0)),
        }
    )
    {
        ExtraLightness = (0.05f, 0.25f),
        Material = ParticleSprites.RimMaterial,
    };

    static Template MakeLoopBurstTemplate(float size) =>
        MakeBurstTemplate(MakeRaySpray(size * 1.9f, seconds: 0.45f) with { ExtraLightness = 0 });
}
