namespace Tolva2.Engine;

/// <summary>
/// The sound of an instrument. Its notes fade out by themselves if <see cref="Decay"/> is set. Otherwise they are held for their
/// length.
/// </summary>
public sealed record Instrument
{
    /// <summary>For each overtone, its frequency as a multiple of the note's frequency, and its volume.</summary>
    public IReadOnlyList<IReadOnlyList<float>> Overtones { get; init; } = [];

    /// <summary>Volume of the noise that is mixed into each note, at frequencies near its pitch.</summary>
    public float Air { get; init; }

    /// <summary>Range of frequencies in the noise: at 0.1 it sounds like a whistle, at 2 like wind.</summary>
    public float AirWidth { get; init; } = 1;

    /// <summary>Seconds until a note reaches its full volume.</summary>
    public float Attack { get; init; } = 0.004f;

    /// <summary>Seconds in which a note fades out by itself, as on a bell. 0 if notes are held for their length.</summary>
    public float Decay { get; init; }

    /// <summary>How much faster high overtones fade out than low ones. Larger values sound softer.</summary>
    public float Damping { get; init; } = 0.5f;

    /// <summary>Seconds in which a held note fades out after its end.</summary>
    public float Release { get; init; } = 0.08f;

    /// <summary>How many semitones above its pitch a note starts. It reaches the pitch in <see cref="BendSeconds"/>.</summary>
    public float Bend { get; init; }
    public float BendSeconds { get; init; } = 0.03f;

    /// <summary>How many semitones the pitch swings up and down during a note.</summary>
    public float Vibrato { get; init; }
}
