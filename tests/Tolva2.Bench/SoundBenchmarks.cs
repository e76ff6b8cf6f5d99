using Tolva2.Audio;

namespace Tolva2.Bench;

/// <summary>Measures making the samples of all sounds, and mixing several sounds that play at once.</summary>
static class SoundBenchmarks
{
    const int AudioFramesPerMix = 441;
    const int Voices = 16;

    static readonly float[] Output = new float[AudioFramesPerMix * 2];
    static string[] _effects = [];

    public static void RunAll()
    {
        GameLoop.Reset();
        var tracks = AudioManager.LoadSoundsAndTracks();
        string[] loops =
        [
            .. tracks.SelectMany(track => new[] { track.AmbientLoopName, track.MusicLoopName }),
        ];
        _effects = [.. Sounds.Names.Except(loops)];

        Bench.Measure($"making all {_effects.Length} sounds", () => RenderSounds(_effects));
        Bench.Measure("making both loops of a track", () => RenderSounds(loops.AsSpan(0, 2)));

        foreach (var name in _effects.Take(Voices))
            while (Sounds.Find(name)!.ClipIfReady is null)
                Thread.Yield();
        Bench.Measure($"10 ms of {Voices} sounds", MixSounds, callsPerRepetition: 500);
        GameLoop.Reset();
    }

    static void RenderSounds(ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            Sounds.Render(name);
    }

    static void MixSounds()
    {
        foreach (var name in _effects.AsSpan(0, Voices))
            Sounds.Effects.Play(name);
        Mixer.Mix(Output);
    }
}
