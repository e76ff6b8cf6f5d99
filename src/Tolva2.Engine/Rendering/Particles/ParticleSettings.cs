namespace Tolva2.Engine;

/// <summary>How the particles of an effect look and move. Lengths are multiplied by the emitter's scale.</summary>
/// <param name="Picture">
/// Picture of each particle. If it is null, the emitter's material draws a shape: "uv" runs from 0 to 1 across each particle.
/// </param>
public sealed record ParticleSettings(Picture? Picture)
{
    public RandomRange LifetimeSeconds { get; init; } = 1;

    /// <summary>Width of a particle. The height follows from the picture's shape, or is the same without a picture.</summary>
    public RandomRange Size { get; init; } = 0.5f;

    /// <summary>Speed at the start, in units per second. The <see cref="EmissionShape"/> sets the direction.</summary>
    public RandomRange Speed { get; init; }

    /// <summary>Rotation of the picture at the start. It does not affect the direction of flight.</summary>
    public RandomRange StartAngleDegrees { get; init; }

    public RandomRange SpinDegreesPerSecond { get; init; }

    public Vector2 Gravity { get; init; }

    /// <summary>Fraction of its speed that a particle loses per second, from 0 to 1.</summary>
    public float Drag { get; init; }

    public Curve SizeOverLife { get; init; } = new((0, 1), (0.7f, 1), (1, 0));

    public Gradient ColourOverLife { get; init; } = new(Colour.White, Colour.White);
}
