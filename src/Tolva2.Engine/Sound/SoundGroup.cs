namespace Tolva2.Engine;

/// <summary>Sounds that share a volume, and can be paused and stopped together.</summary>
public sealed class SoundGroup
{
    const float MinSecondsBetweenStarts = 0.06f;

    readonly List<PlayingSound> _playing = [];

    public float Volume { get; set; } = 1;

    public IEnumerable<PlayingSound> PlayingSounds =>
        _playing.Where(static sound => sound.IsPlaying);

    /// <summary>
    /// Starts a sound. Returns null if no sound has this name. Returns the earlier playback instead if the sound is a loop that
    /// is still playing, or if it was started less than 0.06 seconds ago.
    /// </summary>
    /// <param name="loopToFollow">
    /// Another loop of the same length. The new one starts at its position, so that they stay in time.
    /// </param>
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
        // Stops earlier playbacks of the same sound. Together they would be too loud, or cancel each other out.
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

    /// <summary>Pauses the loops that play now. Other sounds end normally, and sounds that start later are heard.</summary>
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
        sound.Loops || Clock.RealTime - sound.StartTime < MinSecondsBetweenStarts;
}
