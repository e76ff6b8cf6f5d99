namespace Tolva2.Audio;

/// <summary>Half of a music track: the chords, and what the instruments play over them in each of the two loops.</summary>
public record MusicSection
{
    public required IReadOnlyList<string> Chords { get; init; }
    public required IReadOnlyList<string> Ambient { get; init; }
    public required IReadOnlyList<string> Music { get; init; }
}

/// <summary>One piece of music in two loops of the same length: a calm one for the menus, a driving one for matches.</summary>
public sealed record MusicTrack : MusicSection
{
    const float LoopVolume = 0.55f;
    const float LoopRoom = 0.25f;

    public required string Name { get; init; }

    /// <summary>Length of a step in seconds. The lengths of notes and chords are counted in steps.</summary>
    public required float Step { get; init; }
    public required int StepsPerChord { get; init; }

    /// <summary>Second half of the track. After it, both loops start again.</summary>
    public required MusicSection Then { get; init; }

    public float AmbientVolume { get; init; } = 1;
    public float MusicVolume { get; init; } = 1;

    public string AmbientLoopName => $"{Name}_Ambient";

    public string MusicLoopName => $"{Name}_Music";

    public void RegisterLoops()
    {
        Sounds.Add(AmbientLoopName, MakeLoopRecipe(Ambient, Then.Ambient));
        Sounds.Add(MusicLoopName, MakeLoopRecipe(Music, Then.Music));
    }

    SoundRecipe MakeLoopRecipe(
        IReadOnlyList<string> firstParts,
        IReadOnlyList<string> secondParts
    ) =>
        new()
        {
            Parts =
            [
                .. firstParts.Select(part =>
                    RepeatPatterns(part, 0, Chords.Count, Then.Chords.Count)
                ),
                .. secondParts.Select(part =>
                    RepeatPatterns(part, Chords.Count, Then.Chords.Count, 0)
                ),
            ],
            Step = Step,
            StepsPerChord = StepsPerChord,
            Chords = [.. Chords, .. Then.Chords],
            Volume = LoopVolume,
            Room = LoopRoom,
            Loops = true,
        };

    /// <summary>
    /// Repeats the patterns of a part, which one instrument plays, over all chords of its half. In the other half, it is silent.
    /// </summary>
    static string RepeatPatterns(
        string part,
        int emptyBarsBefore,
        int chordCount,
        int emptyBarsAfter
    )
    {
        var instrument = part[..part.IndexOf(' ')];
        var patterns = part[instrument.Length..].Split('|');
        var bars = Enumerable.Range(0, chordCount).Select(i => patterns[i % patterns.Length]);
        return $"{instrument} {string.Join('|', [.. MakeEmptyBars(emptyBarsBefore), .. bars, .. MakeEmptyBars(emptyBarsAfter)])}";
    }

    static IEnumerable<string> MakeEmptyBars(int count) => Enumerable.Repeat("", count);
}
