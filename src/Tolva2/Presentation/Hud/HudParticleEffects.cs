using Tolva2.Scenery;
using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Particle effects in the HUD and in menus. Lengths are in canvas units.</summary>
static class HudParticleEffects
{
    static readonly Gradient Fading = new(
        (0, Colour.White),
        (0.6f, Colour.White),
        (1, Colour.Clear)
    );

    public static ParticleEmitter MakeHeadlineStars() =>
        new()
        {
            ParticleSettings = new(ParticleSprites.Star)
            {
                Size = (30, 64),
                Speed = (350, 900),
                LifetimeSeconds = (0.6f, 1.1f),
                SpinDegreesPerSecond = (-240, 240),
                Drag = 0.9f,
                ColourOverLife = Fading,
            },
            ParticlesPerBurst = 22,
            Shape = EmissionShape.Circle(160),
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };

    public static ParticleEmitter Kill() =>
        new()
        {
            ParticleSettings = new(ParticleSprites.PaintDrop)
            {
                Size = (12, 26),
                Speed = (180, 420),
                LifetimeSeconds = (0.35f, 0.6f),
                Drag = 0.95f,
            },
            ParticlesPerBurst = 12,
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };

    public static ParticleEmitter PrizeReached() => MakeStars(count: 14, speed: (180, 480));

    /// <summary>Returns an emitter for stars that fly out from behind the icon of an upgraded power-up.</summary>
    public static ParticleEmitter Upgrade() =>
        MakeStars(count: 20, speed: (450, 1100), size: (30, 62));

    /// <summary>Returns an emitter for a few stars that draw attention to a prize which the player can still win.</summary>
    public static ParticleEmitter Blink() => MakeStars(count: 6, speed: (90, 200));

    static ParticleEmitter MakeStars(int count, RandomRange speed, RandomRange? size = null) =>
        new()
        {
            ParticleSettings = new(ParticleSprites.Star)
            {
                Size = size ?? (14, 32),
                Speed = speed,
                LifetimeSeconds = (0.4f, 0.8f),
                SpinDegreesPerSecond = (-300, 300),
                Drag = 0.93f,
                ColourOverLife = Fading,
            },
            RandomStartColours = new(Palette.Gold, Palette.Gold.Lighter(0.7f)),
            ParticlesPerBurst = count,
            Shape = EmissionShape.Circle(24),
            PlaysWhenEnabled = false,
            TimeSource = TimeSource.Unscaled,
        };
}
