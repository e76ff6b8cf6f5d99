namespace Tolva2.Engine;

/// <summary>
/// Every sound by its name. It is made from its recipe when it is first played, beside the game, and kept. Where there is no
/// device all goes on in silence.
/// </summary>
[UnusedInGame(nameof(Started), Reason = "tests and trials listen")]
public static class Sounds
{
    static readonly Dictionary<string, Instrument> Instruments = [];
    static readonly Dictionary<string, Sound> SoundsByName = [];
    static readonly HashSet<string> LoggedMissingNames = [];

    /// <summary>A sound began, or would be heard now if there were a device.</summary>
    public static event Action<string>? Started;

    /// <summary>What answers to the game.</summary>
    public static SoundGroup Effects { get; } = new();

    public static SoundGroup Music { get; } = new();

    public static IReadOnlyCollection<string> Names => SoundsByName.Keys;

    /// <summary>Reads instruments and recipes from a table. What is known already stays as it is.</summary>
    public static void Load(string dataFile)
    {
        var book = DataFiles.Load<SoundData>(dataFile);
        foreach (var (name, instrument) in book.Instruments)
            Instruments.TryAdd(name, instrument);
        foreach (var (name, recipe) in book.Sounds)
            Add(name, recipe);
    }

    /// <summary>Adds a sound of its own. A recipe that cannot be read is logged, and its sound stays silent.</summary>
    public static void Add(string name, SoundRecipe recipe)
    {
        if (!SoundsByName.ContainsKey(name))
            Safely.Run(
                () => SoundsByName.Add(name, new(name, recipe, Score.Parse(recipe, Instruments))),
                $"Reading the sound {name}"
            );
    }

    public static bool IsLoop(string name) => SoundsByName[name].Loops;

    /// <summary>Makes the samples of a sound at once.</summary>
    public static SoundClip Render(string name) => SoundsByName[name].Render();

    internal static Sound? Find(string name)
    {
        if (SoundsByName.TryGetValue(name, out var sound))
            return sound;
        if (LoggedMissingNames.Add(name))
            Log.Error($"There is no sound '{name}'");
        return null;
    }

    internal static void RaiseStarted(string name) => Safely.Raise(Started, name);

    internal static void Reset()
    {
        Started = null;
        LoggedMissingNames.Clear();
        Effects.Reset();
        Music.Reset();
        Mixer.Clear();
    }

    sealed record SoundData
    {
        public Dictionary<string, Instrument> Instruments { get; init; } = [];
        public Dictionary<string, SoundRecipe> Sounds { get; init; } = [];
    }
}
