using System.Numerics;

namespace Tolva2.Engine;

/// <summary>Turns the notes of a recipe into samples. Nothing is drawn by chance, so a sound is always the same.</summary>
sealed class Synthesiser
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    /// <summary>Within so many samples pitch and volume move in a straight line.</summary>
    const int Block = 32;
    const float HighestOvertone = 14000;
    const float RoomTail = 0.7f;
    const float LastFade = 0.02f;

    readonly float[] _left;
    readonly float[] _right;

    Synthesiser(int frames) => (_left, _right) = (new float[frames], new float[frames]);

    /// <summary>How many samples the sound lasts, what rings on included.</summary>
    public static int FramesOf(SoundRecipe recipe, Score score)
    {
        if (recipe.Loops)
            return ToBlock(score.Seconds);
        var rings = score.Notes.Max(note => note.Start + note.Seconds);
        return ToBlock(rings + RoomTail * MathF.Sqrt(recipe.Room));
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
        var start = ToBlock(note.Start);
        foreach (var overtone in note.Instrument.Overtones)
            AddTone(note, start, overtone[0], overtone[1]);
        if (note.Instrument.Air > 0)
            AddAir(note, start);
    }

    void AddTone(Note note, int start, float overtone, float volume)
    {
        var phase = 0f;
        var frames = ToBlock(note.Seconds);
        var from = 0f;
        for (var at = 0; at < frames; at += Block)
        {
            var frequency = note.FrequencyAt((float)at / Rate) * overtone;
            var to = volume * note.VolumeAt((float)(at + Block) / Rate, overtone);
            var turn = frequency / Rate;
            if (frequency < HighestOvertone)
                AddWave((start + at) % _left.Length, phase, turn, from, to, note.Side);
            phase = (phase + turn * Block) % 1;
            from = to;
        }
    }

    void AddWave(int at, float phase, float turn, float from, float to, float side)
    {
        var left = _left.AsSpan(at, Block);
        var right = _right.AsSpan(at, Block);
        for (var i = 0; i < Block; i += Vector<float>.Count)
        {
            var steps = Vector<float>.Indices + new Vector<float>(i);
            var volume = new Vector<float>(from) + steps * ((to - from) / Block);
            var wave = Vector.Sin((steps * turn + new Vector<float>(phase)) * MathF.Tau) * volume;
            (new Vector<float>(left[i..]) + wave * (1 - side)).CopyTo(left[i..]);
            (new Vector<float>(right[i..]) + wave * (1 + side)).CopyTo(right[i..]);
        }
    }

    /// <summary>Noise that is let through around the pitch.</summary>
    void AddAir(Note note, int start)
    {
        var noise = new Dice(1);
        var filter = new BandFilter(note.Instrument.AirWidth);
        var frames = ToBlock(note.Seconds);
        var from = 0f;
        for (var at = 0; at < frames; at += Block)
        {
            filter.Tune(note.FrequencyAt((float)at / Rate));
            var to = note.Instrument.Air * note.VolumeAt((float)(at + Block) / Rate);
            for (var i = 0; i < Block; i++)
            {
                var volume = from + (to - from) * i / Block;
                var wave = filter.Pass(noise.Next() * 2 - 1) * volume;
                _left[(start + at + i) % _left.Length] += wave * (1 - note.Side);
                _right[(start + at + i) % _left.Length] += wave * (1 + note.Side);
            }
            from = to;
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

    static int ToBlock(float seconds) => (int)MathF.Ceiling(seconds * Rate / Block) * Block;
}
