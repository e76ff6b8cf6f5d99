namespace Tolva2.Engine;

/// <summary>
/// All sounds by name. The samples of a sound are made on another thread when it is first played, and then kept. Without a sound
/// device, everything works as usual but is silent.
/// </summary>
[UnusedInGame(nameof(Started), Reason = "only tests and Stage use it")]
public static class Sounds
{
    static readonly Dictionary<string, Instrument> Instruments = [];
    static readonly Dictionary<string, Sound> SoundsByName = [];
    static readonly HashSet<string> LoggedMissingNames = [];

    /// <summary>Raised with the name of each sound that starts, even if there is no sound device.</summary>
    public static event Action<string>? Started;

    public static SoundGroup Effects { get; } = new();

    public static SoundGroup Music { get; } = new();

    public static IReadOnlyCollection<string> Names => SoundsByName.Keys;

    /// <summary>Adds the instruments and sounds of a data file. Names that exist already keep their first definition.</summary>
    public static void Load(string dataFile)
    {
        var data = DataFiles.Load<SoundData>(dataFile);
        foreach (var (name, instrument) in data.Instruments)
            Instruments.TryAdd(name, instrument);
        foreach (var (name, recipe) in data.Sounds)
            Add(name, recipe);
    }

    /// <summary>Adds a sound, unless there is one with this name. A recipe with errors is logged and ignored.</summary>
    public static void Add(string name, SoundRecipe recipe)
    {
        if (!SoundsByName.ContainsKey(name))
            Safely.Run(
                () => SoundsByName.Add(name, new(name, recipe, Score.Parse(recipe, Instruments))),
                $"Reading the sound {name}"
            );
    }

    public static bool IsLoop(string name) => SoundsByName[name].Loops;

    /// <summary>Makes the samples of a sound at once, on the current thread. The game itself does not need this.</summary>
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
