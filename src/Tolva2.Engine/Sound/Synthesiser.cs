namespace Tolva2.Engine;

/// <summary>Turns the notes of a recipe into samples. Nothing is left to chance, so a sound is always the same.</summary>
sealed class Synthesiser
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    const float RoomTail = 0.7f;
    const float LastFade = 0.02f;

    readonly float[] _left;
    readonly float[] _right;

    /// <summary>Music plays the same few notes again and again.</summary>
    readonly Dictionary<Note, float[]> _tones = [];

    Synthesiser(int frames) => (_left, _right) = (new float[frames], new float[frames]);

    /// <summary>How many samples the sound lasts, what rings on included.</summary>
    public static int FramesOf(SoundRecipe recipe, Score score)
    {
        if (recipe.Loops)
            return Tone.ToBlock(score.Seconds);
        var rings = score.Notes.Max(note => note.Start + note.Seconds);
        return Tone.ToBlock(rings + RoomTail * MathF.Sqrt(recipe.Room));
    }

    public static Recording Render(SoundRecipe recipe, Score score)
    {
        var sound = new Synthesiser(FramesOf(recipe, score));
        foreach (var note in score.Notes)
            sound.Add(note);
        if (recipe.Room > 0)
            Room.Answer(sound._left, sound._right, recipe.Room, recipe.Loops);
        if (!recipe.Loops)
            sound.FadeOut();
        return Recording.Of(sound._left, sound._right, recipe.Volume);
    }

    void Add(Note note)
    {
        var alone = note with { Start = 0, Volume = 1, Side = 0 };
        if (!_tones.TryGetValue(alone, out var tone))
            _tones.Add(alone, tone = Tone.Of(alone));
        var start = Tone.ToBlock(note.Start);
        Add(_left, tone, start, note.Volume * (1 - note.Side));
        Add(_right, tone, start, note.Volume * (1 + note.Side));
    }

    /// <summary>What goes beyond the end of a loop is heard at its beginning.</summary>
    static void Add(float[] samples, float[] tone, int start, float volume)
    {
        for (var from = 0; from < tone.Length; )
        {
            var at = (start + from) % samples.Length;
            var count = Math.Min(tone.Length - from, samples.Length - at);
            var part = samples.AsSpan(at, count);
            for (var i = 0; i < count; i++)
                part[i] += tone[from + i] * volume;
            from += count;
        }
    }

    void FadeOut()
    {
        var frames = Math.Min(_left.Length, (int)(LastFade * Rate));
        for (var i = 1; i <= frames; i++)
        {
            _left[^i] *= (float)(i - 1) / frames;
            _right[^i] *= (float)(i - 1) / frames;
        }
    }
}
