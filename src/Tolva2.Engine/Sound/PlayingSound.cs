namespace Tolva2.Engine;

/// <summary>A sound that is heard just now.</summary>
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
        (_sound, _group, _loopToFollow) = (sound, group, loopToFollow);
        _frameCount = sound.SampleFrameCount;
    }

    public string Name => _sound.Name;

    public float Volume { get; set; } = 1;

    /// <summary>2 is an octave higher, and twice as fast.</summary>
    public float PitchFactor { get; set; } = 1;

    public bool IsPaused { get; set; }

    /// <summary>False once it was stopped or has ended.</summary>
    public bool IsPlaying => !_isStopped && !_hasEnded;

    internal bool Loops => _sound.Loops;

    internal double Started { get; } = Clock.RealTime;

    internal bool HasEnded => _hasEnded;

    /// <summary>Ends it without a click.</summary>
    public void Stop() => _isStopped = true;

    /// <summary>Goes on in silence.</summary>
    internal void Skip(int frames)
    {
        if (_isStopped)
            _hasEnded = true;
        else if (!IsPaused)
            SeekTo(_position + frames * PitchFactor);
    }

    /// <summary>Takes its place beside the loop that it belongs to.</summary>
    internal void SyncWithFollowedLoop()
    {
        if (_loopToFollow is null || _sound.ClipIfReady is null)
            return;
        _position = _loopToFollow._position;
        _loopToFollow = null;
    }

    /// <summary>Adds its next samples; each change of volume is spread over them.</summary>
    internal void MixInto(Span<float> output, bool isMuted)
    {
        var isHeld = isMuted || IsPaused;
        var volume = _isStopped || isHeld ? 0 : Volume * _group.Volume / short.MaxValue;
        if (_sound.ClipIfReady is not { } recording)
        {
            _hasEnded = _isStopped;
            return;
        }
        // A loop begins in the middle of what rings; other sounds begin in silence, and lose nothing of their attack.
        if (_volume < 0)
            _volume = Loops ? 0 : volume;
        if (_volume > 0 || volume > 0)
            Add(recording.Samples, output, volume);
        if (!isHeld || _volume > 0)
            SeekTo(_position + output.Length / ChannelCount * PitchFactor);
        _volume = volume;
        _hasEnded |= _isStopped;
    }

    void Add(ReadOnlySpan<short> samples, Span<float> output, float volume)
    {
        var frames = samples.Length / ChannelCount;
        // Of a long loop, fewer are kept than are heard.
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
