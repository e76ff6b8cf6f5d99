using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Prefabs of all particle effects in the arena. Lengths are in world units.</summary>
static class MatchParticleEffects
{
    static readonly RandomRange AnyAngle = (0, 360);
    static readonly RandomRange AnySpin = (-300, 300);
    static readonly Curve PopsUp = new((0, 0), (0.15f, 1), (0.55f, 1), (1, 0));
    static readonly Curve Widens = new((0, 0.15f), (0.3f, 0.65f), (1, 1));
    static readonly Gradient Vanishes = new(Colour.White, Colour.Clear);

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
        new ParticleSpray(Chunks(size: (0.2f, 0.45f), speed: (2, 4), life: (0.3f, 0.5f)))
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

    public static readonly Template PowerUpStart = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        MakeRingSpray(size: 9, seconds: 0.6f).MovingWithCharacter(),
        new ParticleSpray(MakeStarParticles(size: (0.5f, 1), speed: (7, 15), life: (0.5f, 0.9f)))
        {
            BurstCount = 22,
            ExtraLightness = (0, 0.6f),
        }.MovingWithCharacter()
    );

    public static readonly Template LoopBurstTiny = Closing(
        dropCount: 5,
        dropSpeed: 3,
        ringSize: 2.5f
    );
    public static readonly Template LoopBurstSmall = Closing(
        dropCount: 12,
        dropSpeed: 6,
        ringSize: 4
    );
    public static readonly Template LoopBurstMedium = Closing(
        dropCount: 28,
        dropSpeed: 13,
        ringSize: 11
    );
    public static readonly Template LoopBurstBig = Closing(
        dropCount: 50,
        dropSpeed: 22,
        ringSize: 20
    );

    public static readonly Template Spawn = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.GroundEffect,
        MakeRingSpray(size: 5, seconds: 0.5f),
        new ParticleSpray(MakePuffParticles(size: (0.6f, 1.1f), speed: (4, 7), life: (0.3f, 0.5f)))
        {
            BurstCount = 10,
            ExtraLightness = 0.7f,
        }
    );

    public static readonly Template Revive = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        MakeRingSpray(size: 7, seconds: 0.7f).MovingWithCharacter(),
        new ParticleSpray(MakeStarParticles(size: (0.5f, 0.9f), speed: (6, 12), life: (0.6f, 1)))
        {
            BurstCount = 18,
            ExtraLightness = (0.3f, 0.8f),
        }.MovingWithCharacter()
    );

    /// <summary>Death of a character: its cube breaks into pieces over a splash of paint.</summary>
    public static readonly Template Death = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        new ParticleSpray(MakePuffParticles(size: 7, speed: 0, life: 0.3f))
        {
            BurstCount = 1,
            ExtraLightness = 0.85f,
        },
        MakeRingSpray(size: 8, seconds: 0.5f),
        new ParticleSpray(MakeDropParticles(size: (0.3f, 0.8f), speed: (5, 18), life: (0.5f, 0.9f)))
        {
            BurstCount = 24,
        },
        new ParticleSpray(Chunks(size: (0.5f, 1), speed: (6, 18), life: (0.7f, 1.2f)))
        {
            BurstCount = 14,
        }
    );

    /// <summary>
    /// Character that the player has killed: it bursts into pieces with a white rim, which stand out from the splat below them.
    /// </summary>
    public static readonly Template Kill = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        new ParticleSpray(MakePuffParticles(size: 9, speed: 0, life: 0.12f))
        {
            BurstCount = 1,
            FixedColour = Colour.White,
        },
        new ParticleSpray(
            MakeDropParticles(size: (0.4f, 0.9f), speed: (20, 42), life: (0.35f, 0.6f)) with
            {
                Picture = ParticleSprites.GlossyDrop,
            }
        )
        {
            BurstCount = 20,
            Material = ParticleSprites.RimMaterial,
        },
        new ParticleSpray(
            Chunks(size: (1, 1.8f), speed: (16, 32), life: (0.45f, 0.7f)) with
            {
                Picture = ParticleSprites.RimmedCubePiece,
            }
        )
        {
            BurstCount = 9,
            ExtraLightness = (0, 0.2f),
            Material = ParticleSprites.RimMaterial,
        }
    );

    /// <summary>
    /// Splat of paint and a ring on the ground where the player has killed somebody. Trails and characters remain visible on them,
    /// and they are gone so soon that nobody takes them for land.
    /// </summary>
    public static readonly Template KillSplat = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.MarkedArea,
        MakeRingSpray(size: 21, seconds: 0.32f) with
        {
            ExtraLightness = 0,
        },
        new ParticleSpray(
            new(ParticleSprites.Splat)
            {
                Size = 9.5f,
                LifetimeSeconds = 0.55f,
                StartAngleDegrees = (-25, 25),
                SizeOverLife = new((0, 0.4f), (0.16f, 1.12f), (0.3f, 1), (0.7f, 1), (1, 0)),
            }
        )
        {
            BurstCount = 1,
            ExtraLightness = 0,
            Material = ParticleSprites.RimMaterial,
        }
    );

    /// <summary>
    /// Death of the player's own character: a flash, and a large burst that lasts until the game offers to revive the player.
    /// </summary>
    public static readonly Template PlayerDeath = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        new ParticleSpray(MakePuffParticles(size: 22, speed: 0, life: 0.22f))
        {
            BurstCount = 2,
            FixedColour = Colour.White,
        },
        new ParticleSpray(
            new(ParticleSprites.Splat)
            {
                Size = 10,
                LifetimeSeconds = 2.2f,
                SizeOverLife = new((0, 0.4f), (0.05f, 1.2f), (0.11f, 1), (1, 1)),
                ColourOverLife = new((0, Colour.White), (0.7f, Colour.White), (1, Colour.Clear)),
            }
        )
        {
            BurstCount = 1,
            ExtraLightness = 0,
            Material = ParticleSprites.RimMaterial,
        },
        new ParticleSpray(
            MakeDropParticles(size: (0.5f, 1.3f), speed: (6, 30), life: (1, 1.8f)) with
            {
                Picture = ParticleSprites.GlossyDrop,
            }
        )
        {
            BurstCount = 46,
            Material = ParticleSprites.RimMaterial,
        },
        new ParticleSpray(
            Chunks(size: (1, 1.8f), speed: (14, 32), life: (1.3f, 2)) with
            {
                Picture = ParticleSprites.RimmedCubePiece,
            }
        )
        {
            BurstCount = 12,
            Material = ParticleSprites.RimMaterial,
        }
    );

    /// <summary>
    /// Darkens everything around the place where the player's own character died, except trails and characters. A ring shows the
    /// colour of the killer.
    /// </summary>
    public static readonly Template PlayerDeathSurroundings = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.MarkedArea,
        new ParticleSpray(
            new(ParticleSprites.Shade)
            {
                Size = 150,
                LifetimeSeconds = 1.6f,
                SizeOverLife = new((0, 1), (1, 1)),
                ColourOverLife = new(
                    (0, Colour.Clear),
                    (0.08f, Colour.White.WithAlpha(0.5f)),
                    (0.6f, Colour.White.WithAlpha(0.5f)),
                    (1, Colour.Clear)
                ),
            }
        )
        {
            BurstCount = 1,
            FixedColour = Colour.White,
        },
        MakeRingSpray(size: 30, seconds: 0.8f) with
        {
            ExtraLightness = 0,
        }
    );

    /// <summary>Marks the place where a rival has cut the player's own trail.</summary>
    public static readonly Template DeadlyCut = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        MakeRingSpray(size: 7, seconds: 1.1f) with
        {
            FixedColour = Palette.Danger,
            ExtraLightness = 0,
        },
        MakeRingSpray(size: 11, seconds: 0.7f) with
        {
            FixedColour = Palette.Danger,
            ExtraLightness = 0,
        },
        new ParticleSpray(MakeStarParticles(size: (0.7f, 1.3f), speed: (5, 13), life: (0.7f, 1.1f)))
        {
            BurstCount = 14,
            FixedColour = Palette.Danger,
        }
    );

    /// <summary>Splash at the place where a character has run over an opponent's trail and killed the opponent.</summary>
    public static readonly Template CutTrail = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        new ParticleSpray(
            MakeDropParticles(size: (0.25f, 0.55f), speed: (4, 11), life: (0.35f, 0.6f))
        )
        {
            BurstCount = 14,
        },
        new ParticleSpray(MakeStarParticles(size: (0.4f, 0.7f), speed: (4, 8), life: (0.3f, 0.5f)))
        {
            BurstCount = 5,
            FixedColour = Colour.White,
        }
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
        MakeRingSpray(size: 5, seconds: 0.4f),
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
    public static readonly Template PickupTaken = MakeGroundEffectTemplate(
        new ParticleSpray(MakePuffParticles(size: 7, speed: 0, life: 0.22f))
        {
            BurstCount = 1,
            FixedColour = Colour.White,
        },
        MakeRingSpray(size: 8, seconds: 0.45f),
        new ParticleSpray(
            MakeStarParticles(size: (0.6f, 1.2f), speed: (6, 15), life: (0.4f, 0.75f))
        )
        {
            BurstCount = 14,
            ExtraLightness = (0, 0.5f),
        }
    );

    /// <summary>Drops of paint that jump up from land which the player has just won.</summary>
    public static readonly ParticleSpray Paint = new(
        MakeDropParticles(size: (0.3f, 0.75f), speed: (2, 8), life: (1.2f, 1.8f)) with
        {
            Picture = ParticleSprites.GlossyDrop,
        }
    )
    {
        ExtraLightness = (0.05f, 0.25f),
        Material = ParticleSprites.RimMaterial,
    };

    public static ParticleSettings MakeDropParticles(
        RandomRange size,
        RandomRange speed,
        RandomRange life
    ) => MakeFlyingParticles(ParticleSprites.PaintDrop, size, speed, life);

    public static ParticleSettings MakePuffParticles(
        RandomRange size,
        RandomRange speed,
        RandomRange life
    ) =>
        MakeFlyingParticles(ParticleSprites.Puff, size, speed, life) with
        {
            ColourOverLife = Vanishes,
        };

    public static ParticleSettings MakeStarParticles(
        RandomRange size,
        RandomRange speed,
        RandomRange life
    ) =>
        MakeFlyingParticles(ParticleSprites.Star, size, speed, life) with
        {
            StartAngleDegrees = AnyAngle,
            SpinDegreesPerSecond = AnySpin,
        };

    /// <summary>Returns flashes of lightning. Draw them with <see cref="ParticleSprites.RimMaterial"/>.</summary>
    public static ParticleSettings MakeBoltParticles(
        RandomRange size,
        RandomRange speed,
        RandomRange life
    ) =>
        MakeFlyingParticles(ParticleSprites.Bolt, size, speed, life) with
        {
            StartAngleDegrees = (-40, 40),
        };

    static ParticleSettings Chunks(RandomRange size, RandomRange speed, RandomRange life) =>
        MakeFlyingParticles(ParticleSprites.CubePiece, size, speed, life) with
        {
            StartAngleDegrees = AnyAngle,
            SpinDegreesPerSecond = AnySpin,
        };

    static ParticleSettings MakeFlyingParticles(
        Picture picture,
        RandomRange size,
        RandomRange speed,
        RandomRange life
    ) =>
        new(picture)
        {
            Size = size,
            Speed = speed,
            LifetimeSeconds = life,
            Drag = 0.97f,
            SizeOverLife = PopsUp,
        };

    /// <summary>Returns a prefab for an effect that is drawn on the ground, below the characters.</summary>
    public static Template MakeGroundEffectTemplate(params ParticleSpray[] sprays) =>
        PlayerVfxInstanceView.MakeTemplate(ArenaRenderQueues.GroundEffect, sprays);

    public static ParticleSpray MakeFlameSpray(
        RandomRange size,
        float particlesPerSecond,
        Colour startColour,
        Colour endColour
    ) =>
        new(
            new(ParticleSprites.Flame)
            {
                Size = size,
                Speed = (0.5f, 2.5f),
                LifetimeSeconds = (0.25f, 0.55f),
                SizeOverLife = new((0, 1), (1, 0.2f)),
                ColourOverLife = new(
                    (0, startColour),
                    (0.7f, endColour),
                    (1, endColour.WithAlpha(0))
                ),
            }
        )
        {
            ParticlesPerSecond = particlesPerSecond,
            Radius = 0.35f,
            FixedColour = Colour.White,
        };

    static Template Closing(int dropCount, float dropSpeed, float ringSize) =>
        PlayerVfxInstanceView.MakeTemplate(
            ArenaRenderQueues.GroundEffect,
            MakeRingSpray(ringSize, seconds: 0.55f),
            new ParticleSpray(
                MakeDropParticles(
                    (0.25f, 0.65f),
                    (dropSpeed * 0.4f, dropSpeed * 1.4f),
                    (0.4f, 0.8f)
                )
            )
            {
                BurstCount = dropCount,
                ExtraLightness = (0, 0.3f),
            }
        );

    public static ParticleSpray MakeRingSpray(float size, float seconds) =>
        new(
            new(ParticleSprites.Ring)
            {
                Size = size,
                LifetimeSeconds = seconds,
                SizeOverLife = Widens,
                ColourOverLife = Vanishes,
            }
        )
        {
            BurstCount = 1,
            ExtraLightness = 0.15f,
            Material = ParticleSprites.RingMaterial,
        };
}
