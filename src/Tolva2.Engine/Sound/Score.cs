using System.Globalization;

namespace Tolva2.Engine;

/// <summary>Reads the notes of a recipe.</summary>
sealed class Score
{
    const int Octave = 12;
    const int MiddleC = 60;
    const float PartSpread = 0.3f;
    const float OnBeat = 0.88f;
    const float OffBeat = 0.7f;

    static readonly Dictionary<char, int> Naturals = new()
    {
        ['C'] = 0,
        ['D'] = 2,
        ['E'] = 4,
        ['F'] = 5,
        ['G'] = 7,
        ['A'] = 9,
        ['B'] = 11,
    };

    readonly SoundRecipe _recipe;
    readonly int[][] _chords;

    Score(SoundRecipe recipe)
    {
        _recipe = recipe;
        _chords =
            recipe.Chords.Count == 0
                ?
                [
                    [],
                ]
                : [.. recipe.Chords.Select(ReadChord)];
    }

    public List<Note> Notes { get; } = [];

    /// <summary>Without what rings on.</summary>
    public float Seconds { get; private set; }

    /// <exception cref="FormatException">A part cannot be read.</exception>
    public static Score Of(SoundRecipe recipe, IReadOnlyDictionary<string, Instrument> instruments)
    {
        var score = new Score(recipe);
        for (var i = 0; i < recipe.Parts.Count; i++)
            score.Read(recipe.Parts[i], SideOf(i), instruments);
        return score;
    }

    /// <summary>Parts that play together stand a little apart; the first of them in the middle.</summary>
    static float SideOf(int part) =>
        part == 0 ? 0
        : part % 2 == 0 ? PartSpread
        : -PartSpread;

    void Read(string part, float side, IReadOnlyDictionary<string, Instrument> instruments)
    {
        var (player, rest) = Halves(part, ' ');
        var (name, volume) = Halves(player, '*');
        if (!instruments.TryGetValue(name, out var instrument))
            throw new FormatException($"There is no instrument '{name}'");
        var patterns = rest.Split('|');
        var sample = new Note(
            instrument,
            Volume: volume.Length > 0 ? Number(volume) : 1,
            Side: side
        );
        for (var bar = 0; bar < _chords.Length; bar++)
            ReadBar(patterns[bar % patterns.Length], bar, sample);
    }

    void ReadBar(string pattern, int bar, Note sample)
    {
        var first = bar * _recipe.StepsPerChord;
        var step = first;
        foreach (var token in pattern.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (tones, count) = Halves(token, ':');
            var steps = count.Length > 0 ? (int)Number(count) : 1;
            if (tones != "-")
                foreach (var tone in tones.Split('+'))
                    Add(
                        tone,
                        _chords[bar],
                        sample with
                        {
                            Start = step * _recipe.Step,
                            Volume = sample.Volume * AccentOf(step - first),
                            Length = steps * _recipe.Step,
                        }
                    );
            step += steps;
        }
        Seconds = Math.Max(Seconds, step * _recipe.Step);
    }

    /// <summary>Over chords, players lean on the first note and touch those between the beats.</summary>
    float AccentOf(int step) =>
        step == 0 || _recipe.Chords.Count == 0 ? 1
        : step % 2 == 0 ? OnBeat
        : OffBeat;

    void Add(string tone, int[] chord, Note sample)
    {
        var (first, last) = Halves(tone, '>');
        var pitch = PitchOf(first, chord);
        var lastPitch = last.Length > 0 ? PitchOf(last, chord) : pitch;
        Notes.Add(sample with { Pitch = pitch, LastPitch = lastPitch });
    }

    /// <summary>A name such as "F#4", or the number of a chord's tone; beyond the last the chord goes on an octave higher.</summary>
    static int PitchOf(string tone, int[] chord)
    {
        if (int.TryParse(tone, CultureInfo.InvariantCulture, out var number) && chord.Length > 0)
            return chord[(number - 1) % chord.Length] + (number - 1) / chord.Length * Octave;
        if (tone.Length < 2 || !Naturals.TryGetValue(tone[0], out var pitch))
            throw new FormatException($"'{tone}' is no tone");
        var shift = tone[1] switch
        {
            '#' => 1,
            'b' => -1,
            _ => 0,
        };
        var octave = (int)Number(tone[(shift == 0 ? 1 : 2)..]);
        return MiddleC + pitch + shift + (octave - 4) * Octave;
    }

    static int[] ReadChord(string chord) => [.. chord.Split(' ').Select(tone => PitchOf(tone, []))];

    static (string, string) Halves(string text, char separator) =>
        text.IndexOf(separator) is var at && at < 0 ? (text, "") : (text[..at], text[(at + 1)..]);

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
