namespace Tolva2.Engine;

/// <summary>Adds up the samples of all playing sounds.</summary>
static class Mixer
{
    /// <summary>Samples up to this value stay unchanged. Louder ones are compressed, so that they never reach 1.</summary>
    const float SoftClipThreshold = 0.6f;

    static readonly Lock PlayingSoundsLock = new();
    static readonly List<PlayingSound> PlayingSounds = [];

    public static void Add(PlayingSound sound)
    {
        lock (PlayingSoundsLock)
            PlayingSounds.Add(sound);
    }

    /// <summary>
    /// Fills the buffer with the next stereo samples, left and right in turn. They are silent while the window is minimised or
    /// lacks the focus.
    /// </summary>
    public static void Mix(Span<float> output)
    {
        output.Clear();
        var isHushed = App.IsPaused || !App.HasFocus;
        lock (PlayingSoundsLock)
        {
            foreach (var sound in PlayingSounds)
                sound.SyncWithFollowedLoop();
            foreach (var sound in PlayingSounds)
                sound.MixInto(output, isHushed);
            PlayingSounds.RemoveAll(static sound => sound.HasEnded);
        }
        foreach (ref var sample in output)
            sample = SoftClip(sample);
    }

    /// <summary>Advances all sounds without playing them. Used if there is no sound device.</summary>
    public static void Skip(double seconds)
    {
        lock (PlayingSoundsLock)
        {
            foreach (var sound in PlayingSounds)
                sound.Skip((int)(seconds * Synthesiser.SampleRate));
            PlayingSounds.RemoveAll(static sound => sound.HasEnded);
        }
    }

    public static void Clear()
    {
        lock (PlayingSoundsLock)
            PlayingSounds.Clear();
    }

    static float SoftClip(float sample)
    {
        var over = Math.Abs(sample) - SoftClipThreshold;
        return over <= 0
            ? sample
            : MathF.CopySign(
                SoftClipThreshold + (1 - SoftClipThreshold) * over / (over + 1 - SoftClipThreshold),
                sample
            );
    }
}
