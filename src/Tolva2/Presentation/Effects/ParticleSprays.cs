using Tolva2.Scenery;

namespace Tolva2.Presentation;

/// <summary>Makes the particles and sprays of which effects in the arena consist. Lengths are in world units.</summary>
static class ParticleSprays
{
    static readonly RandomRange AnyAngle = (0, 360);
    static readonly RandomRange AnySpin = (-300, 300);
    static readonly Curve PopsUp = new((0, 0), (0.15f, 1), (0.55f, 1), (1, 0));
    static readonly Gradient Vanishes = new(Colour.White, Colour.Clear);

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

    /// <summary>Returns pieces of a character's cube.</summary>
    public static ParticleSettings MakeChunkParticles(
        RandomRange size,
        RandomRange speed,
        RandomRange life
    ) =>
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
}
