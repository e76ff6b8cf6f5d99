namespace Tolva2.Engine;

/// <summary>Describes a sound by its instruments and notes.</summary>
public sealed record SoundRecipe
{
    /// <summary>
    /// Instruments that play at the same time, each with its notes. In "bell*0.5 C5 E5+G5:2 - C6>C5", a bell at half volume plays
    /// one note per step: C5, two notes at once that last 2 steps, a rest, and a slide from C6 to C5.
    /// </summary>
    public IReadOnlyList<string> Parts { get; init; } = [];

    /// <summary>Length of a step in seconds.</summary>
    public float Step { get; init; } = 0.08f;

    /// <summary>How loud the sound is compared with others, whatever instruments it uses.</summary>
    public float Volume { get; init; } = 1;

    /// <summary>Amount of reverb, from 0 to 1.</summary>
    public float Room { get; init; } = 0.15f;

    /// <summary>
    /// Whether the sound repeats until it is stopped. The fade-out of its last notes is then heard at the start.
    /// </summary>
    public bool Loops { get; init; }

    /// <summary>
    /// Chords such as "C4 E4 G4". If there are any, each part repeats its notes for every chord, and can give them as numbers
    /// within the chord: "pluck 1 3 5 3 | 1 2 4 2". After "|" come the notes for the next chord.
    /// </summary>
    public IReadOnlyList<string> Chords { get; init; } = [];

    /// <summary>How many steps a chord lasts.</summary>
    public int StepsPerChord { get; init; } = 8;
}
