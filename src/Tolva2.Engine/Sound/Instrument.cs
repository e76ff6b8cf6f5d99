namespace Tolva2.Engine;

/// <summary>How a tone sounds. Struck tones fade by themselves, the others are held as long as their notes.</summary>
public sealed record Instrument
{
    /// <summary>Each overtone as a multiple of the pitch, and its volume.</summary>
    public IReadOnlyList<IReadOnlyList<float>> Overtones { get; init; } = [];

    /// <summary>Volume of the noise around the pitch, and how wide it is: 0.1 nearly whistles, 2 rushes.</summary>
    public float Air { get; init; }
    public float AirWidth { get; init; } = 1;

    /// <summary>Seconds until the tone has its full volume.</summary>
    public float Attack { get; init; } = 0.004f;

    /// <summary>Seconds in which a struck tone fades away; 0 for held ones.</summary>
    public float Decay { get; init; }

    /// <summary>How much sooner the higher overtones fade; the more, the softer.</summary>
    public float Damping { get; init; } = 0.5f;

    /// <summary>Seconds in which a held tone ends.</summary>
    public float Release { get; init; } = 0.08f;

    /// <summary>Semitones beside the pitch where the tone begins, and the seconds in which it gets there.</summary>
    public float Bend { get; init; }
    public float BendSeconds { get; init; } = 0.03f;

    /// <summary>Semitones by which the pitch swings.</summary>
    public float Vibrato { get; init; }
}
