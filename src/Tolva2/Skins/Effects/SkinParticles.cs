using Tolva2.Scenery;

namespace Tolva2.Skins;

/// <summary>Makes the emitters for skins that emit particles. Lengths are in world units.</summary>
static class SkinParticles
{
    static readonly RandomRange LargeSizes = (0.28f, 0.55f);

    /// <summary>Sizes of particles around a character in a menu. Larger ones would hide its face.</summary>
    static readonly RandomRange SmallSizes = (0.1f, 0.24f);

    static readonly Gradient Fading = new(
        (0, Colour.White),
        (0.5f, Colour.White),
        (1, Colour.Clear)
    );

    /// <summary>
    /// Look of each effect. Rise is the vertical acceleration: with a negative value, the particles fall. Each particle gets a
    /// random colour from the gradient.
    /// </summary>
    static readonly Dictionary<
        SkinParticleEffect,
        (Picture Picture, float Rise, Gradient Colours)
    > Kinds = new()
    {
        [SkinParticleEffect.Embers] = (ParticleSprites.Flame, 1.8f, new("#FFC928", "#FF5B2E")),
        [SkinParticleEffect.Glitter] = (Glint, 0.3f, new("#FFF3C4", "#FFC928")),
        [SkinParticleEffect.Stars] = (ParticleSprites.Star, 0.6f, new("#FF5B6E", "#FFFFFF")),
        [SkinParticleEffect.Petals] = (Petal, -0.9f, new("#FFD83D", "#FF9A2B")),
        [SkinParticleEffect.Snow] = (Snowflake, -0.7f, new("#FFFFFF", "#BFEBFF")),
    };

    static Picture Glint =>
        Picture.GetOrMake("Particle Glint", 48, 48, drawing =>
            drawing.Fill(Shape.Star(24, 24, 23, 6, 4), Colour.White)
        );

    static Picture Petal => Picture.GetOrMake("Particle Petal", 48, 48, drawing =>
        {
            drawing.Fill(Shape.Parse("M 24 2 Q 46 22 24 46 Q 2 22 24 2 Z"), Colour.White);
            drawing.Stroke(Shape.Parse("M 24 14 V 40"), "#C9CEDD", 3);
        });

    static Picture Snowflake => Picture.GetOrMake("Particle Flake", 48, 48, drawing =>
        {
            var arm = Shape.Parse("M 0 0 V -20 M -7 -18 L 0 -11 L 7 -18");
            for (var i = 0; i < 6; i++)
                drawing.Stroke(arm.Transformed(24, 24, degrees: i * 60), Colour.White, 5);
        });

    public static ParticleEmitter MakeEmitter(SkinParticleEffect effect, SkinVfxType type)
    {
        var (picture, rise, colours) = Kinds[effect];
        var (rate, burst, size, speed, life) = type switch
        {
            SkinVfxType.Slow => (
                7f,
                0,
                SmallSizes,
                new RandomRange(0.1f, 0.5f),
                new RandomRange(1.2f, 2f)
            ),
            SkinVfxType.Idle => (
                0f,
                16,
                LargeSizes,
                new RandomRange(2, 5),
                new RandomRange(0.5f, 0.9f)
            ),
            _ => (16f, 0, LargeSizes, new RandomRange(0.2f, 1.2f), new RandomRange(0.5f, 0.9f)),
        };
        return new()
        {
            ParticleSettings = new(picture)
            {
                Size = size,
                Speed = speed,
                LifetimeSeconds = life,
                StartAngleDegrees = (0, 360),
                SpinDegreesPerSecond = (-200, 200),
                Drag = 0.8f,
                Gravity = new(0, rise),
                ColourOverLife = Fading,
            },
            RandomStartColours = colours,
            ParticlesPerSecond = rate,
            ParticlesPerBurst = burst,
            Loops = rate > 0,
            PlaysWhenEnabled = rate > 0,
            Shape = EmissionShape.Circle(0.8f),
            RenderQueue =
                type == SkinVfxType.Default
                    ? ArenaRenderQueues.GroundEffect
                    : ArenaRenderQueues.AirEffect,
            TimeSource = TimeSource.Unscaled,
        };
    }
}
