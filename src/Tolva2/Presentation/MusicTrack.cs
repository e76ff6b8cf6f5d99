namespace Tolva2.Presentation;

/// <summary>One piece of music in two loops of the same length: a calm one for the menus, a driving one for matches.</summary>
public sealed record MusicTrack
{
    const float LoopVolume = 0.55f;
    const float LoopRoom = 0.25f;

    public required string Name { get; init; }

    /// <summary>What both loops share: seconds of a step, steps of a chord, and the chords.</summary>
    public required float Step { get; init; }
    public required int StepsPerChord { get; init; }
    public required IReadOnlyList<string> Chords { get; init; }

    public required IReadOnlyList<string> Ambient { get; init; }
    public required IReadOnlyList<string> Music { get; init; }

    public float AmbientVolume { get; init; } = 1;
    public float MusicVolume { get; init; } = 1;

    public string AmbientLoop => $"{Name}_Ambient";

    public string MusicLoop => $"{Name}_Music";

    public void AddLoops()
    {
        Sounds.Add(AmbientLoop, LoopOf(Ambient));
        Sounds.Add(MusicLoop, LoopOf(Music));
    }

    SoundRecipe LoopOf(IReadOnlyList<string> parts) =>
        new()
        {
            Parts = parts,
            Step = Step,
            StepsPerChord = StepsPerChord,
            Chords = Chords,
            Volume = LoopVolume,
            Room = LoopRoom,
            Loops = true,
        };
}
