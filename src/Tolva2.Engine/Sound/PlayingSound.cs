namespace Tolva2.Engine;

/// <summary>One playback of a sound, with its own volume and pitch.</summary>
public sealed class PlayingSound
{
    const int ChannelCount = SoundClip.ChannelCount;

    readonly Sound _sound;
    readonly SoundGroup _group;
    readonly int _frameCount;
    PlayingSound? _loopToFollow;
    double _position;
    float _volume = -1;
    volatile bool _isStopped;
    volatile bool _hasEnded;

    internal PlayingSound(Sound sound, SoundGroup group, PlayingSound? loopToFollow)
    {
        _sound = sound;
        _group = group;
        _loopToFollow = loopToFollow;
        _frameCount = sound.SampleFrameCount;
    }

    public string Name => _sound.Name;

    public float Volume { get; set; } = 1;

    /// <summary>Speed of the playback. At 2, the sound is one octave higher and twice as fast.</summary>
    public float PitchFactor { get; set; } = 1;

    public bool IsPaused { get; set; }

    /// <summary>Whether the sound has neither ended nor been stopped. Also true while it is paused.</summary>
    public bool IsPlaying => !_isStopped && !_hasEnded;

    internal bool Loops => _sound.Loops;

    internal double StartTime { get; } = Clock.RealTime;

    internal bool HasEnded => _hasEnded;

    /// <summary>Stops the sound. A very short fade-out avoids a click.</summary>
    public void Stop() => _isStopped = true;

    /// <summary>Advances the sound without playing it.</summary>
    internal void Skip(int frames)
    {
        if (_isStopped)
            _hasEnded = true;
        else if (!IsPaused)
            SeekTo(_position + frames * PitchFactor);
    }

    /// <summary>
    /// Jumps to the position of the loop that this sound must follow. Happens once, when the samples are ready.
    /// </summary>
    internal void SyncWithFollowedLoop()
    {
        if (_loopToFollow is null || _sound.ClipIfReady is null)
            return;
        _position = _loopToFollow._position;
        _loopToFollow = null;
    }

    /// <summary>Adds the next samples to the output. A new volume is reached gradually, to avoid clicks.</summary>
    internal void MixInto(Span<float> output, bool isMuted)
    {
        var isHeld = isMuted || IsPaused;
        var volume = _isStopped || isHeld ? 0 : Volume * _group.Volume / short.MaxValue;
        if (_sound.ClipIfReady is not { } clip)
        {
            _hasEnded = _isStopped;
            return;
        }
        // Loops fade in, because their first sample may be loud. Other sounds begin with silence, and would lose their attack.
        if (_volume < 0)
            _volume = Loops ? 0 : volume;
        if (_volume > 0 || volume > 0)
            MixSamples(clip.Samples, output, volume);
        if (!isHeld || _volume > 0)
            SeekTo(_position + output.Length / ChannelCount * PitchFactor);
        _volume = volume;
        _hasEnded |= _isStopped;
    }

    void MixSamples(ReadOnlySpan<short> samples, Span<float> output, float volume)
    {
        var frames = samples.Length / ChannelCount;
        // The clip of a long loop stores only every second frame, so positions must be converted.
        var pace = (double)frames / _frameCount;
        var change = (volume - _volume) / (output.Length / ChannelCount);
        var (position, heard, pitch) = (_position * pace, _volume, PitchFactor * pace);
        for (var i = 0; i < output.Length; i += ChannelCount)
        {
            var at = (int)position;
            if (at >= frames)
            {
                if (!Loops)
                    return;
                position -= frames;
                at -= frames;
            }
            var next =
                at + 1 < frames ? at + 1
                : Loops ? 0
                : at;
            var share = (float)(position - at);
            heard += change;
            output[i] +=
                heard
                * Interpolate(samples[at * ChannelCount], samples[next * ChannelCount], share);
            output[i + 1] +=
                heard
                * Interpolate(
                    samples[at * ChannelCount + 1],
                    samples[next * ChannelCount + 1],
                    share
                );
            position += pitch;
        }
    }

    void SeekTo(double position)
    {
        if (position < _frameCount)
            _position = position;
        else if (Loops)
            _position = position % _frameCount;
        else
            _hasEnded = true;
    }

    static float Interpolate(short from, short to, float fraction) => from + (to - from) * fraction;
}
