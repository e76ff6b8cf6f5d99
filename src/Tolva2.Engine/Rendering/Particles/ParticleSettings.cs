using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What the particles of an effect are like. Lengths are in units of the emitter's object.</summary>
public sealed record ParticleSettings(Picture Picture)
{
    /// <summary>In seconds.</summary>
    public RandomRange LifetimeSeconds { get; init; } = 1;

    /// <summary>Width of the picture.</summary>
    public RandomRange Size { get; init; } = 0.5f;

    /// <summary>Away from where the particle begins, a second.</summary>
    public RandomRange Speed { get; init; }

    /// <summary>Degrees at the beginning.</summary>
    public RandomRange StartAngleDegrees { get; init; }

    /// <summary>Degrees a second.</summary>
    public RandomRange SpinDegreesPerSecond { get; init; }

    public Vector2 Gravity { get; init; }

    /// <summary>The share of its speed that a particle loses in a second, and so on.</summary>
    public float Drag { get; init; }

    public Curve SizeOverLife { get; init; } = new((0, 1), (0.7f, 1), (1, 0));

    public Gradient ColourOverLife { get; init; } = new(Colour.White, Colour.White);

    /// <summary>Adds its light to what is behind.</summary>
    public bool IsAdditive { get; init; }
}
