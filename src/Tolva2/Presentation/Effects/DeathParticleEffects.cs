using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Presentation.ParticleSprays;

namespace Tolva2.Presentation;

/// <summary>Prefabs of the particle effects for characters that die, and for cut trails. Lengths are in world units.</summary>
static class DeathParticleEffects
{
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
    /// Character that the player has killed: a splat of paint, from which pieces with a white rim fly apart. The splat is gone so
    /// soon that nobody takes it for land.
    /// </summary>
    public static readonly Template Kill = MakeBurstTemplate(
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
        },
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
            MakeChunkParticles(size: (1, 1.8f), speed: (16, 32), life: (0.45f, 0.7f)) with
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
    /// Death of the player's own character: a flash, and a burst that lasts until the game offers to revive the player. It is small
    /// and below the characters, so that the killer and the place of the cut stay visible.
    /// </summary>
    public static readonly Template PlayerDeath = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.GroundEffect,
        new ParticleSpray(MakePuffParticles(size: 22, speed: 0, life: 0.22f))
        {
            BurstCount = 2,
            FixedColour = Colour.White,
        },
        MakeLastingSplat(size: 5.5f),
        new ParticleSpray(
            MakeDropParticles(size: (0.4f, 0.9f), speed: (10, 30), life: (0.6f, 1.1f)) with
            {
                Picture = ParticleSprites.GlossyDrop,
            }
        )
        {
            BurstCount = 30,
            Material = ParticleSprites.RimMaterial,
        },
        new ParticleSpray(
            MakeChunkParticles(size: (0.8f, 1.3f), speed: (20, 34), life: (0.9f, 1.4f)) with
            {
                Picture = ParticleSprites.RimmedCubePiece,
            }
        )
        {
            BurstCount = 9,
            Material = ParticleSprites.RimMaterial,
        }
    );

    /// <summary>
    /// Darkens everything farther away from the place where the player's own character died, except trails and characters.
    /// </summary>
    public static readonly Template PlayerDeathSurroundings = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.MarkedArea,
        new ParticleSpray(
            new(Picture: null)
            {
                Size = 150,
                LifetimeSeconds = 1.3f,
                SizeOverLife = new((0, 1), (1, 1)),
                ColourOverLife = new(
                    (0, Colour.Clear),
                    (0.08f, Colour.White.WithAlpha(0.68f)),
                    (0.6f, Colour.White.WithAlpha(0.68f)),
                    (1, Colour.Clear)
                ),
            }
        )
        {
            BurstCount = 1,
            FixedColour = Palette.Dusk,
            ExtraLightness = 0,
            Material = ParticleSprites.DuskMaterial,
        }
    );

    /// <summary>Ring of paint in the colour of the killer, if the player has killed somebody or was killed.</summary>
    public static readonly Template KillerRing = MakeBurstTemplate(
        new ParticleSpray(
            new(Picture: null)
            {
                Size = 20,
                LifetimeSeconds = 0.35f,
                SizeOverLife = new((0, 0.2f), (0.3f, 0.62f), (1, 1)),
                ColourOverLife = new(
                    (0, Colour.White),
                    (0.5f, Colour.White.WithAlpha(0.7f)),
                    (1, Colour.Clear)
                ),
            }
        )
        {
            BurstCount = 1,
            ExtraLightness = 0,
            Material = ParticleSprites.PaintRingMaterial,
        }
    );

    /// <summary>
    /// Marks the place where a rival has cut the player's own trail, until the game offers to revive the player.
    /// </summary>
    public static readonly Template DeadlyCut = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.GroundEffect,
        MakeRaySpray(size: 11, seconds: 0.7f) with
        {
            FixedColour = Palette.Danger,
            ExtraLightness = 0,
        },
        MakeLastingSplat(size: 4) with
        {
            FixedColour = Palette.Danger,
        },
        new ParticleSpray(MakeStarParticles(size: (0.7f, 1.3f), speed: (5, 13), life: (0.7f, 1.1f)))
        {
            BurstCount = 14,
            FixedColour = Palette.Danger,
        }
    );

    /// <summary>Rays that move with the rival who has cut the player's own trail.</summary>
    public static readonly Template KillerMark = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.AirEffect,
        MakeRaySpray(size: 7, seconds: 1.6f).MovingWithCharacter() with
        {
            ExtraLightness = 0,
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

    /// <summary>Returns a splat of paint that stays on the ground until the game offers to revive the player.</summary>
    static ParticleSpray MakeLastingSplat(float size) =>
        new(
            new(ParticleSprites.Splat)
            {
                Size = size,
                LifetimeSeconds = 2.2f,
                SizeOverLife = new((0, 0.4f), (0.05f, 1.2f), (0.11f, 1), (1, 1)),
                ColourOverLife = new((0, Colour.White), (0.7f, Colour.White), (1, Colour.Clear)),
            }
        )
        {
            BurstCount = 1,
            ExtraLightness = 0,
            Material = ParticleSprites.RimMaterial,
        };
}
