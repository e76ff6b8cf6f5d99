using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>
/// One kind of particle in an effect. The settings say how each particle looks and moves. The spray adds how many appear,
/// where, and in which colours.
/// </summary>
sealed record ParticleSpray(ParticleSettings ParticleSettings)
{
    /// <summary>How many particles appear at once when the effect starts.</summary>
    public int BurstCount { get; init; }

    /// <summary>How many particles appear per second while the effect runs. 0 if there is only the burst at the start.</summary>
    public float ParticlesPerSecond { get; init; }

    public float Radius { get; init; }

    /// <summary>How much lighter than the character's colour the particles are, from 0 (not at all) to 1 (white).</summary>
    public RandomRange ExtraLightness { get; init; } = (0, 0.35f);

    /// <summary>Colour of the particles, or null to use the colour of the character.</summary>
    public Colour? FixedColour { get; init; }

    /// <summary>Material of the particles, or null for the default one.</summary>
    public Material? Material { get; init; }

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
            Material = Material,
        };
}
