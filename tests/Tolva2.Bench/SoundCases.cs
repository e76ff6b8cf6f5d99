using Tolva2.Presentation;

namespace Tolva2.Bench;

/// <summary>Making the sounds, which happens beside the game, and adding them up for the speakers.</summary>
static class SoundCases
{
    const int FramesAsked = 441;
    const int Voices = 16;

    public static void All()
    {
        GameLoop.Reset();
        AudioManager.LoadSounds();
        string[] loops = [.. Sounds.Names.Where(name => name.EndsWith("_Music"))];
        string[] effects = [.. Sounds.Names.Where(name => Sounds.Render(name).Frames < 400_000)];

        Bench.Case($"making all {effects.Length} sounds", () => Make(effects));
        Bench.Case("making a loop of music", () => Make(loops[0]));

        foreach (var name in effects.Take(Voices))
            Sounds.Effects.Play(name)!.Volume = 0.1f;
        var output = new float[FramesAsked * 2];
        Bench.Case($"10 ms of {Voices} sounds", () => Mixer.Mix(output));
        GameLoop.Reset();
    }

    static void Make(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            Sounds.Render(name);
    }
}
