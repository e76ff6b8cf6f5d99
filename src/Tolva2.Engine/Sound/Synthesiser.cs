namespace Tolva2.Engine;

/// <summary>
/// Turns the notes of a recipe into samples. Long loops are made in pieces, so that the first one can be played early. The same
/// recipe always gives the same samples.
/// </summary>
sealed class Synthesiser
{
    /// <summary>Samples per second for each ear.</summary>
    public const int SampleRate = 44100;

    const float ReverbTailSeconds = 0.7f;
    const float FadeOutSeconds = 0.02f;

    const int PieceFrames = 12 * SampleRate;

    /// <summary>
    /// Long loops store only every second sample, to save memory. Hardly any note in music is high enough to need more.
    /// </summary>
    const int PieceDownsampleFactor = 2;

    /// <summary>Each piece is calculated from this much earlier on, so that it contains the echo of previous notes.</summary>
    const int ReverbLeadInFrames = SampleRate;

    readonly SoundRecipe _recipe;
    readonly Score _score;
    readonly int _frameCount;
    readonly float[] _left;
    readonly float[] _right;

    /// <summary>Samples of notes that were already made. Music repeats the same few notes.</summary>
    readonly Dictionary<Note, float[]> _toneCache = [];

    int _framesMade;
    float _gain;

    public Synthesiser(SoundRecipe recipe, Score score)
    {
        (_recipe, _score) = (recipe, score);
        _frameCount = GetSampleFrameCount(recipe, score);
        Output = new(_frameCount, RendersInPieces ? PieceDownsampleFactor : 1);
        var bufferLength = RendersInPieces ? ReverbLeadInFrames + PieceFrames : _frameCount;
        (_left, _right) = (new float[bufferLength], new float[bufferLength]);
    }

    /// <summary>The samples made so far. The rest is silent.</summary>
    public SoundClip Output { get; }

    public bool IsFinished => _framesMade == _frameCount;

    bool RendersInPieces => _recipe.Loops && _frameCount > 2 * PieceFrames;

    /// <summary>
    /// Returns the length of the sound in frames. Without a loop, this includes the fade-out of its last notes.
    /// </summary>
    public static int GetSampleFrameCount(SoundRecipe recipe, Score score)
    {
        if (recipe.Loops)
            return NoteRenderer.SecondsToSamples(score.Seconds);
        var end = score.Notes.Max(note => note.Start + note.Seconds);
        return NoteRenderer.SecondsToSamples(end + ReverbTailSeconds * MathF.Sqrt(recipe.Room));
    }

    /// <summary>Makes all remaining samples.</summary>
    public void Finish()
    {
        while (!IsFinished)
            RenderNextPiece();
    }

    /// <summary>
    /// Makes the whole sound, or the next piece of a long loop. All pieces use the gain of the first one, so that the volume does
    /// not jump.
    /// </summary>
    public void RenderNextPiece()
    {
        var before = RendersInPieces ? ReverbLeadInFrames : 0;
        var length = Math.Min(_left.Length, before + _frameCount - _framesMade);
        var left = _left.AsSpan(0, length);
        var right = _right.AsSpan(0, length);
        left.Clear();
        right.Clear();
        foreach (var note in _score.Notes)
            Add(note, left, right, _framesMade - before);
        if (_recipe.Room > 0)
            Reverb.AddReverb(left, right, _recipe.Room, _recipe.Loops && !RendersInPieces);
        if (!_recipe.Loops)
            FadeOut(left, right);
        left = left[before..];
        right = right[before..];
        if (_framesMade == 0)
            _gain = SoundClip.GetNormalizationGain(left, right, _recipe.Volume);
        Output.WriteSamples(_framesMade, left, right, _gain);
        _framesMade += left.Length;
    }

    void Add(Note note, Span<float> left, Span<float> right, int first)
    {
        var start = NoteRenderer.SecondsToSamples(note.Start) - first;
        var alone = note with { Start = 0, Volume = 1, Pan = 0 };
        if (!_toneCache.TryGetValue(alone, out var tone))
            _toneCache.Add(alone, tone = NoteRenderer.RenderNote(alone));
        Add(left, tone, start, note.Volume * (1 - note.Pan));
        Add(right, tone, start, note.Volume * (1 + note.Pan));
    }

    /// <summary>
    /// Adds the samples of a note at this position. If they go beyond the end of a loop, the rest is added at its start.
    /// </summary>
    void Add(Span<float> samples, float[] tone, int start, float volume)
    {
        for (var from = 0; from < tone.Length; )
        {
            var at = (start + from + _frameCount) % _frameCount;
            if (at >= samples.Length)
            {
                from += _frameCount - at;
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
        var frames = Math.Min(left.Length, (int)(FadeOutSeconds * SampleRate));
        for (var i = 1; i <= frames; i++)
        {
            left[^i] *= (float)(i - 1) / frames;
            right[^i] *= (float)(i - 1) / frames;
        }
    }
}
