using System.Globalization;

namespace Tolva2.Engine;

/// <summary>The notes of a sound, read from its recipe.</summary>
sealed class Score
{
    const int SemitonesPerOctave = 12;
    const int MiddleC = 60;
    const float PartPan = 0.3f;
    const float OnBeatVolume = 0.88f;
    const float OffBeatVolume = 0.7f;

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
                : [.. recipe.Chords.Select(ParseChord)];
    }

    public List<Note> Notes { get; } = [];

    /// <summary>Length of the sound without the fade-out of its last notes.</summary>
    public float Seconds { get; private set; }

    /// <exception cref="FormatException">The recipe has a syntax error or an unknown instrument.</exception>
    public static Score Parse(
        SoundRecipe recipe,
        IReadOnlyDictionary<string, Instrument> instruments
    )
    {
        var score = new Score(recipe);
        for (var i = 0; i < recipe.Parts.Count; i++)
            score.ParseInstrumentPart(recipe.Parts[i], GetPan(i), instruments);
        return score;
    }

    /// <summary>Returns where a part is heard: the first one in the middle, the others left and right in turn.</summary>
    static float GetPan(int partIndex) =>
        partIndex == 0 ? 0
        : partIndex % 2 == 0 ? PartPan
        : -PartPan;

    void ParseInstrumentPart(
        string part,
        float pan,
        IReadOnlyDictionary<string, Instrument> instruments
    )
    {
        var (instrumentAndVolume, rest) = SplitOnce(part, ' ');
        var (name, volume) = SplitOnce(instrumentAndVolume, '*');
        if (!instruments.TryGetValue(name, out var instrument))
            throw new FormatException($"There is no instrument '{name}'");
        var patterns = rest.Split('|');
        var prototype = new Note(
            instrument,
            Volume: volume.Length > 0 ? ParseNumber(volume) : 1,
            Pan: pan
        );
        for (var bar = 0; bar < _chords.Length; bar++)
            ParseBar(patterns[bar % patterns.Length], bar, prototype);
    }

    void ParseBar(string pattern, int bar, Note prototype)
    {
        var first = bar * _recipe.StepsPerChord;
        var step = first;
        foreach (var token in pattern.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var (tones, count) = SplitOnce(token, ':');
            var steps = count.Length > 0 ? (int)ParseNumber(count) : 1;
            if (tones != "-")
                foreach (var tone in tones.Split('+'))
                    Add(
                        tone,
                        _chords[bar],
                        prototype with
                        {
                            Start = step * _recipe.Step,
                            Volume = prototype.Volume * GetAccentVolume(step - first),
                            Length = steps * _recipe.Step,
                        }
                    );
            step += steps;
        }
        Seconds = Math.Max(Seconds, step * _recipe.Step);
    }

    /// <summary>
    /// Returns the volume of a note that starts at this step of a bar. In music with chords, the first note of a bar is the
    /// loudest, and notes between two beats are the softest.
    /// </summary>
    float GetAccentVolume(int step) =>
        step == 0 || _recipe.Chords.Count == 0 ? 1
        : step % 2 == 0 ? OnBeatVolume
        : OffBeatVolume;

    void Add(string tone, int[] chord, Note prototype)
    {
        var (first, last) = SplitOnce(tone, '>');
        var pitch = ParsePitch(first, chord);
        var lastPitch = last.Length > 0 ? ParsePitch(last, chord) : pitch;
        Notes.Add(prototype with { MidiPitch = pitch, EndMidiPitch = lastPitch });
    }

    /// <summary>
    /// Reads a note name such as "F#4", or the number of a note in the chord, from 1. Numbers beyond the chord's last note
    /// continue one octave higher.
    /// </summary>
    static int ParsePitch(string tone, int[] chord)
    {
        if (int.TryParse(tone, CultureInfo.InvariantCulture, out var number) && chord.Length > 0)
            return chord[(number - 1) % chord.Length]
                + (number - 1) / chord.Length * SemitonesPerOctave;
        if (tone.Length < 2 || !Naturals.TryGetValue(tone[0], out var pitch))
            throw new FormatException($"'{tone}' is no tone");
        var shift = tone[1] switch
        {
            '#' => 1,
            'b' => -1,
            _ => 0,
        };
        var octave = (int)ParseNumber(tone[(shift == 0 ? 1 : 2)..]);
        return MiddleC + pitch + shift + (octave - 4) * SemitonesPerOctave;
    }

    static int[] ParseChord(string chord) =>
        [.. chord.Split(' ').Select(tone => ParsePitch(tone, []))];

    static (string, string) SplitOnce(string text, char separator) =>
        text.IndexOf(separator) is var at && at < 0 ? (text, "") : (text[..at], text[(at + 1)..]);

    static float ParseNumber(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
