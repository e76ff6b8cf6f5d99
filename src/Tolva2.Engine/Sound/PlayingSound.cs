namespace Tolva2.Engine;

/// <summary>A sound that is heard just now.</summary>
public sealed class PlayingSound
{
    const int Ears = Recording.Ears;

    readonly Sound _sound;
    readonly SoundChannel _channel;
    readonly int _frames;
    PlayingSound? _partner;
    double _position;
    float _volume = -1;
    volatile bool _isStopped;
    volatile bool _isOver;

    internal PlayingSound(Sound sound, SoundChannel channel, PlayingSound? partner)
    {
        (_sound, _channel, _partner) = (sound, channel, partner);
        _frames = sound.Frames;
    }

    public string Name => _sound.Name;

    public float Volume { get; set; } = 1;

    /// <summary>2 is an octave higher, and twice as fast.</summary>
    public float Pitch { get; set; } = 1;

    public bool IsPaused { get; set; }

    /// <summary>False once it was stopped or has ended.</summary>
    public bool IsPlaying => !_isStopped && !_isOver;

    internal bool Loops => _sound.Loops;

    internal double Started { get; } = Clock.RealTime;

    internal bool IsOver => _isOver;

    /// <summary>Ends it without a click.</summary>
    public void Stop() => _isStopped = true;

    /// <summary>Goes on in silence.</summary>
    internal void Skip(int frames)
    {
        if (_isStopped)
            _isOver = true;
        else if (!IsPaused)
            MoveTo(_position + frames * Pitch);
    }

    /// <summary>Takes its place beside the loop that it belongs to.</summary>
    internal void FallIn()
    {
        if (_partner is null || _sound.Recording is null)
            return;
        _position = _partner._position;
        _partner = null;
    }

    /// <summary>Adds its next samples; each change of volume is spread over them.</summary>
    internal void AddTo(Span<float> output, bool isHushed)
    {
        var isHeld = isHushed || IsPaused;
        var volume = _isStopped || isHeld ? 0 : Volume * _channel.Volume / short.MaxValue;
        if (_sound.Recording is not { } recording)
        {
            _isOver = _isStopped;
            return;
        }
        // A loop begins in the middle of what rings; other sounds begin in silence, and lose nothing of their attack.
        if (_volume < 0)
            _volume = Loops ? 0 : volume;
        if (_volume > 0 || volume > 0)
            Add(recording.Samples, output, volume);
        if (!isHeld || _volume > 0)
            MoveTo(_position + output.Length / Ears * Pitch);
        _volume = volume;
        _isOver |= _isStopped;
    }

    void Add(ReadOnlySpan<short> samples, Span<float> output, float volume)
    {
        var frames = samples.Length / Ears;
        // Of a long loop, fewer are kept than are heard.
        var pace = (double)frames / _frames;
        var change = (volume - _volume) / (output.Length / Ears);
        var (position, heard, pitch) = (_position * pace, _volume, Pitch * pace);
        for (var i = 0; i < output.Length; i += Ears)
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
            output[i] += heard * Between(samples[at * Ears], samples[next * Ears], share);
            output[i + 1] +=
                heard * Between(samples[at * Ears + 1], samples[next * Ears + 1], share);
            position += pitch;
        }
    }

    void MoveTo(double position)
    {
        if (position < _frames)
            _position = position;
        else if (Loops)
            _position = position % _frames;
        else
            _isOver = true;
    }

    static float Between(short from, short to, float share) => from + (to - from) * share;
}
