namespace Tolva2.Engine;

/// <summary>
/// What a sound is made of. Each part names its instrument and then its notes, one a step: "bell C5 E5+G5:2 - C6>C5" is a tone,
/// a chord over two steps, a rest and a slide. "bell*0.5" plays at half the volume. Where there are chords, a part may count
/// their tones instead ("pluck 1 3 5 3 | 1 2 4 2"): the pattern is played over each chord, at a bar line over the next one.
/// </summary>
public sealed record SoundRecipe
{
    public IReadOnlyList<string> Parts { get; init; } = [];

    /// <summary>Seconds from one note to the next.</summary>
    public float Step { get; init; } = 0.08f;

    /// <summary>How loud it is among all sounds, whatever it is made of.</summary>
    public float Volume { get; init; } = 1;

    /// <summary>How much of the room answers, from 0 to 1.</summary>
    public float Room { get; init; } = 0.15f;

    /// <summary>It goes on until it is stopped; what rings at its end is heard at its beginning.</summary>
    public bool Loops { get; init; }

    public IReadOnlyList<string> Chords { get; init; } = [];

    /// <summary>How many steps a chord lasts.</summary>
    public int StepsPerChord { get; init; } = 8;
}
