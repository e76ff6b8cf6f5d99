namespace Tolva2.Engine;

/// <summary>Sounds that are turned up, paused and stopped together.</summary>
public sealed class SoundGroup
{
    const float MinSecondsBetweenStarts = 0.06f;

    readonly List<PlayingSound> _playing = [];

    public float Volume { get; set; } = 1;

    public IEnumerable<PlayingSound> PlayingSounds =>
        _playing.Where(static sound => sound.IsPlaying);

    /// <summary>
    /// Starts a sound; null where none has that name. A loop that is heard already, or a sound that began just now, is not
    /// started a second time.
    /// </summary>
    /// <param name="loopToFollow">A loop of the same length that it stays beside.</param>
    public PlayingSound? Play(
        string name,
        float volume = 1,
        float pitchFactor = 1,
        PlayingSound? loopToFollow = null
    )
    {
        _playing.RemoveAll(static sound => !sound.IsPlaying);
        if (_playing.Find(sound => sound.Name == name && BlocksRestart(sound)) is { } same)
            return same;
        if (Sounds.Find(name) is not { } wanted)
            return null;
        // Struck again, it rings anew: its own echoes would add up, or cancel each other.
        foreach (var older in _playing)
            if (older.Name == name)
                older.Stop();
        var playing = new PlayingSound(wanted, this, loopToFollow)
        {
            Volume = volume,
            PitchFactor = pitchFactor,
        };
        _playing.Add(playing);
        Mixer.Add(playing);
        Sounds.RaiseStarted(name);
        return playing;
    }

    public void Stop(string name)
    {
        foreach (var sound in _playing)
            if (sound.Name == name)
                sound.Stop();
    }

    public void StopAll()
    {
        foreach (var sound in _playing)
            sound.Stop();
    }

    /// <summary>Holds the loops that play now. What was struck rings out, and what starts later is heard.</summary>
    public void Pause()
    {
        foreach (var sound in _playing)
            sound.IsPaused = sound.Loops;
    }

    public void Resume()
    {
        foreach (var sound in _playing)
            sound.IsPaused = false;
    }

    internal void Reset()
    {
        _playing.Clear();
        Volume = 1;
    }

    static bool BlocksRestart(PlayingSound sound) =>
        sound.Loops || Clock.RealTime - sound.Started < MinSecondsBetweenStarts;
}
