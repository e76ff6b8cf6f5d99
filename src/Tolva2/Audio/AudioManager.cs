namespace Tolva2.Audio;

/// <summary>Plays sounds and music, unless the player has turned them off.</summary>
public sealed class AudioManager : IService
{
    const string TrackKey = "LastMusicTrackIndex";
    const string LavaAmbient = "TR_Lava_Ambient";

    static readonly Lazy<MusicTrack[]> Tracks = new(ReadSoundsAndTracks);

    MusicTrack _track = null!;
    PlayingSound? _ambient;
    PlayingSound? _music;
    PlayingSound? _lavaAmbient;

    /// <summary>Whether the calm loop of the music is heard, and not the driving loop for matches.</summary>
    public bool IsAmbientAudible { get; private set; } = true;

    static SettingsDataModel Settings => SettingsDataModel.Instance;

    float AmbientVolume => IsAmbientAudible ? Settings.MusicVolume * _track.AmbientVolume : 0;

    float MusicVolume => IsAmbientAudible ? 0 : Settings.MusicVolume * _track.MusicVolume;

    public void OnServiceInitialize()
    {
        _track = SwitchToNextTrack(LoadSoundsAndTracks());
        SetSoundVolume();
        PlayMusic();
    }

    /// <summary>
    /// Loads all sounds into <see cref="Sounds"/>, and returns the music tracks. Only the first call reads the files.
    /// </summary>
    public static MusicTrack[] LoadSoundsAndTracks() => Tracks.Value;

    /// <summary>Plays a sound effect, or returns null if sounds are off. A pitch of 2 is one octave higher.</summary>
    public PlayingSound? Play(string soundName, float pitch = 1) =>
        Settings.IsSoundActive ? Sounds.Effects.Play(soundName, pitchFactor: pitch) : null;

    public void Stop(string soundName) => Sounds.Effects.Stop(soundName);

    public void StopAllSounds() => Sounds.Effects.StopAll();

    /// <summary>Pauses looping sound effects. Short ones end normally, and sounds that start later are heard.</summary>
    public void Pause() => Sounds.Effects.Pause();

    public void Resume() => Sounds.Effects.Resume();

    public void SetVolume(float volume) => Sounds.Effects.Volume = volume;

    /// <summary>Starts both loops of the music at the same time. Only the calm one is heard at first.</summary>
    public void PlayMusic()
    {
        if (!Settings.IsMusicActive)
            return;
        StopMusic();
        IsAmbientAudible = true;
        _ambient = Sounds.Music.Play(_track.AmbientLoopName, AmbientVolume);
        _music = Sounds.Music.Play(_track.MusicLoopName, MusicVolume, loopToFollow: _ambient);
    }

    public void StopMusic()
    {
        Sounds.Music.StopAll();
        _ambient = _music = null;
    }

    /// <summary>Fades to one of the two loops. Both keep playing, so that they stay in time with each other.</summary>
    public void SwitchMusic(float duration, MusicType musicType)
    {
        if (!Settings.IsMusicActive)
            return;
        IsAmbientAudible =
            musicType == MusicType.None ? !IsAmbientAudible : musicType == MusicType.Ambient;
        Fade(_music, MusicVolume, duration);
        Fade(_ambient, AmbientVolume, duration);
    }

    public void PlayLavaAmbient()
    {
        if (Settings.IsSoundActive)
            _lavaAmbient = Sounds.Effects.Play(LavaAmbient);
    }

    public void SetLavaVolume(float volume)
    {
        if (_lavaAmbient is { IsPlaying: true } lava)
            lava.Volume = volume;
    }

    /// <summary>Stops all sounds if the player has turned sounds off.</summary>
    public void SetSound()
    {
        if (!Settings.IsSoundActive)
            StopAllSounds();
    }

    /// <summary>Starts or stops the music, as the player has chosen.</summary>
    public void SetMusic()
    {
        if (Settings.IsMusicActive)
            PlayMusic();
        else
            StopMusic();
    }

    /// <summary>Applies the volume of sound effects from the settings.</summary>
    public void SetSoundVolume() => SetVolume(Settings.SoundVolume);

    /// <summary>Applies the volume of the music from the settings. This also ends a fade.</summary>
    public void SetMusicVolume()
    {
        var audible = IsAmbientAudible ? _ambient : _music;
        if (audible is null)
            return;
        Tweens.Kill(audible);
        audible.Volume = IsAmbientAudible ? AmbientVolume : MusicVolume;
    }

    /// <summary>Returns the music for this launch of the game. The two tracks take turns.</summary>
    static MusicTrack SwitchToNextTrack(MusicTrack[] tracks)
    {
        var index = Math.Clamp(Preferences.GetInt(TrackKey), 0, tracks.Length - 1);
        Preferences.Set(TrackKey, index == 0 ? 1 : 0);
        return tracks[index];
    }

    static MusicTrack[] ReadSoundsAndTracks()
    {
        Sounds.Load("sounds.json");
        var tracks = DataFiles.Load<MusicTrack[]>("music.json");
        foreach (var track in tracks)
            track.RegisterLoops();
        return tracks;
    }

    static void Fade(PlayingSound? loop, float volume, float duration)
    {
        if (loop is null)
            return;
        Tweens.Kill(loop);
        Tweens
            .To(() => loop.Volume, value => loop.Volume = value, volume, duration)
            .WithTarget(loop)
            .On(TimeSource.Unscaled);
    }
}
