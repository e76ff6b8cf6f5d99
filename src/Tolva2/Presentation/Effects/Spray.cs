using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>One kind of particles of an effect, and how many of them come.</summary>
sealed record Spray(ParticleLook Look)
{
    /// <summary>At once, when the effect plays.</summary>
    public int Burst { get; init; }

    /// <summary>In a second, as long as the effect emits.</summary>
    public float Rate { get; init; }

    public float Radius { get; init; }

    /// <summary>How much lighter than its character a particle may be.</summary>
    public Spread Lightness { get; init; } = (0, 0.35f);

    /// <summary>Instead of the colour of the character.</summary>
    public Colour? Colour { get; init; }

    public Gradient ColoursFor(Colour character)
    {
        var colour = Colour ?? character;
        return new(colour.Lighter(Lightness.From), colour.Lighter(Lightness.To));
    }

    public ParticleEmitter MakeEmitter(int queue) =>
        new()
        {
            Look = Look,
            Burst = Burst,
            Rate = Rate,
            Loops = Rate > 0,
            Duration = Look.Life.To,
            Shape = EmissionShape.Circle(Radius),
            PlaysWhenEnabled = Rate > 0,
            Queue = queue,
        };
}
