using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>One kind of particles of an effect, and how many of them come.</summary>
sealed record ParticleSpray(ParticleSettings ParticleSettings)
{
    /// <summary>At once, when the effect plays.</summary>
    public int BurstCount { get; init; }

    /// <summary>In a second, as long as the effect emits.</summary>
    public float ParticlesPerSecond { get; init; }

    public float Radius { get; init; }

    /// <summary>How much lighter than its character a particle may be.</summary>
    public RandomRange ExtraLightness { get; init; } = (0, 0.35f);

    /// <summary>Instead of the colour of the character.</summary>
    public Colour? FixedColour { get; init; }

    public Gradient GetStartColours(Colour characterColour)
    {
        var colour = FixedColour ?? characterColour;
        return new(colour.Lighter(ExtraLightness.From), colour.Lighter(ExtraLightness.To));
    }

    public ParticleEmitter MakeEmitter(int renderQueue) =>
        new()
        {
            ParticleSettings = ParticleSettings,
            ParticlesPerBurst = BurstCount,
            ParticlesPerSecond = ParticlesPerSecond,
            Loops = ParticlesPerSecond > 0,
            Duration = ParticleSettings.LifetimeSeconds.To,
            Shape = EmissionShape.Circle(Radius),
            PlaysWhenEnabled = ParticlesPerSecond > 0,
            RenderQueue = renderQueue,
        };
}
