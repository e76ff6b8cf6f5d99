namespace Tolva2.Engine;

/// <summary>
/// Turns the notes of a recipe into samples, those of a long loop piece by piece. Nothing is left to chance, so a sound is always
/// the same.
/// </summary>
sealed class Synthesiser
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    const float RoomTail = 0.7f;
    const float LastFade = 0.02f;

    const int PieceFrames = 12 * Rate;

    /// <summary>A long loop is kept with half its samples: hardly anything in music is so high that it needs more.</summary>
    const int StepInPieces = 2;

    /// <summary>The room still answers to what was heard so long before a piece.</summary>
    const int FramesBefore = Rate;

    readonly SoundRecipe _recipe;
    readonly Score _score;
    readonly int _frames;
    readonly float[] _left;
    readonly float[] _right;

    /// <summary>Music plays the same few notes again and again.</summary>
    readonly Dictionary<Note, float[]> _tones = [];

    int _made;
    float _gain;

    public Synthesiser(SoundRecipe recipe, Score score)
    {
        (_recipe, _score) = (recipe, score);
        _frames = FramesOf(recipe, score);
        Recording = new(_frames, IsInPieces ? StepInPieces : 1);
        var room = IsInPieces ? FramesBefore + PieceFrames : _frames;
        (_left, _right) = (new float[room], new float[room]);
    }

    /// <summary>Silent where it is not made yet.</summary>
    public Recording Recording { get; }

    public bool IsDone => _made == _frames;

    bool IsInPieces => _recipe.Loops && _frames > 2 * PieceFrames;

    /// <summary>How many samples the sound lasts, what rings on included.</summary>
    public static int FramesOf(SoundRecipe recipe, Score score)
    {
        if (recipe.Loops)
            return Tone.ToBlock(score.Seconds);
        var rings = score.Notes.Max(note => note.Start + note.Seconds);
        return Tone.ToBlock(rings + RoomTail * MathF.Sqrt(recipe.Room));
    }

    /// <summary>Makes all that is missing.</summary>
    public void Finish()
    {
        while (!IsDone)
            MakeNext();
    }

    /// <summary>Makes the whole sound, or the next piece of a long loop. The first one says how loud all of them are.</summary>
    public void MakeNext()
    {
        var before = IsInPieces ? FramesBefore : 0;
        var length = Math.Min(_left.Length, before + _frames - _made);
        var left = _left.AsSpan(0, length);
        var right = _right.AsSpan(0, length);
        left.Clear();
        right.Clear();
        foreach (var note in _score.Notes)
            Add(note, left, right, _made - before);
        if (_recipe.Room > 0)
            Room.Answer(left, right, _recipe.Room, _recipe.Loops && !IsInPieces);
        if (!_recipe.Loops)
            FadeOut(left, right);
        left = left[before..];
        right = right[before..];
        if (_made == 0)
            _gain = Recording.GainOf(left, right, _recipe.Volume);
        Recording.Write(_made, left, right, _gain);
        _made += left.Length;
    }

    void Add(Note note, Span<float> left, Span<float> right, int first)
    {
        var start = Tone.ToBlock(note.Start) - first;
        var alone = note with { Start = 0, Volume = 1, Side = 0 };
        if (!_tones.TryGetValue(alone, out var tone))
            _tones.Add(alone, tone = Tone.Of(alone));
        Add(left, tone, start, note.Volume * (1 - note.Side));
        Add(right, tone, start, note.Volume * (1 + note.Side));
    }

    /// <summary>What goes beyond the end of a loop is heard at its beginning.</summary>
    void Add(Span<float> samples, float[] tone, int start, float volume)
    {
        for (var from = 0; from < tone.Length; )
        {
            var at = (start + from + _frames) % _frames;
            if (at >= samples.Length)
            {
                from += _frames - at;
                continue;
            }
            var count = Math.Min(tone.Length - from, samples.Length - at);
            var part = samples.Slice(at, count);
            for (var i = 0; i < count; i++)
                part[i] += tone[from + i] * volume;
            from += count;
        }
    }

    static void FadeOut(Span<float> left, Span<float> right)
    {
        var frames = Math.Min(left.Length, (int)(LastFade * Rate));
        for (var i = 1; i <= frames; i++)
        {
            left[^i] *= (float)(i - 1) / frames;
            right[^i] *= (float)(i - 1) / frames;
        }
    }
}
