using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Powers;

/// <summary>Particle effects that powers share. An effect of a single power is in the file of that power.</summary>
static class PowerParticleEffects
{
    /// <summary>Stars around a character that runs faster or sees more because of its power.</summary>
    public static readonly Template Stars = ParticleSprays.MakeGroundEffectTemplate(
        new ParticleSpray(
            ParticleSprays.MakeStarParticles(size: (0.3f, 0.6f), speed: (1, 3), life: (0.3f, 0.6f))
        )
        {
            ParticlesPerSecond = 16,
            Radius = 0.5f,
            ExtraLightness = (0.3f, 0.8f),
        }
    );

    /// <summary>Stars around the gauge of powers that are charged, or that charge faster than normal.</summary>
    public static readonly Template Sparkle = ParticleSprays.MakeGroundEffectTemplate(
        new ParticleSpray(
            ParticleSprays.MakeStarParticles(
                size: (0.2f, 0.35f),
                speed: (0.2f, 0.5f),
                life: (0.7f, 1)
            )
        )
        {
            ParticlesPerSecond = 3,
            Radius = 0.6f,
            FixedColour = Palette.Gold,
        }
    );

    /// <summary>Flashes around a character that is electrified.</summary>
    public static readonly Template Shocked = ParticleSprays.MakeGroundEffectTemplate(
        new ParticleSpray(
            ParticleSprays.MakeBoltParticles(size: (0.8f, 1.5f), speed: (2, 6), life: (0.15f, 0.3f))
        )
        {
            ParticlesPerSecond = 24,
            Radius = 0.9f,
            FixedColour = Palette.Gold,
            Material = ParticleSprites.RimMaterial,
        }
    );

    /// <summary>Flashes that jump up from electrified ground.</summary>
    public static readonly ParticleSpray Sparks = new(
        ParticleSprays.MakeBoltParticles(size: (0.8f, 1.6f), speed: (0.5f, 2), life: (0.2f, 0.4f))
    )
    {
        ParticlesPerSecond = 1,
        FixedColour = Palette.Gold,
        Material = ParticleSprites.RimMaterial,
    };

    /// <summary>Thick drops that fly from paint when it hits the ground.</summary>
    public static readonly Template PaintDrops = ParticleSprays.MakeGroundEffectTemplate(
        new ParticleSpray(
            ParticleSprays.MakeDropParticles(
                size: (0.5f, 1.2f),
                speed: (9, 20),
                life: (0.45f, 0.8f)
            )
        )
        {
            BurstCount = 22,
            Radius = 3,
            ExtraLightness = (0, 0.2f),
        }
    );

    /// <summary>Drops around a character that activates its powers.</summary>
    public static readonly Template ActivationDrops = PlayerVfxInstanceView.MakeTemplate(
        ArenaRenderQueues.GroundEffect,
        new ParticleSpray(
            ParticleSprays.MakeDropParticles(
                size: (0.6f, 1.2f),
                speed: (8, 16),
                life: (0.35f, 0.6f)
            )
        )
        {
            BurstCount = 16,
            Radius = 0.8f,
            ExtraLightness = (0, 0.25f),
        }
    );
}
