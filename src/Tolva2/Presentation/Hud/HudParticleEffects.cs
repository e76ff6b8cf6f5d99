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
        MakeStars(count: 10, speed: (450, 1100), size: (30, 64));

    public static ParticleEmitter Kill() => MakeStars(count: 12, speed: (180, 480));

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
