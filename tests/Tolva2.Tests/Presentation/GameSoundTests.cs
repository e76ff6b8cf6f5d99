using Tolva2.Audio;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Presentation;

public class GameSoundTests : EngineTest
{
    /// <summary>Checks all sounds, because the values in their tables are easy to get wrong.</summary>
    [Fact, Trait(Program.Length, Program.Long)]
    public void No_sound_of_the_game_is_too_loud_or_quiet_or_high_or_low_or_has_a_click_at_its_ends()
    {
        AudioManager.LoadSoundsAndTracks();

        var complaints = Sounds.Names.AsParallel().AsOrdered().SelectMany(FindProblems);

        Assert.Empty(complaints);
    }

    static IEnumerable<string> FindProblems(string soundName)
    {
        var heard = new SoundAnalysis(Sounds.Render(soundName));
        (string What, float Value, float Least, float Most)[] limits =
        [
            ("peak", heard.Peak, 0.05f, 0.71f),
            ("loudness", heard.Loudness, -32, -14),
            ("pitch", heard.Pitch, 250, 2000),
            ("shrillness", heard.Shrillness, 0, 0.05f),
            Sounds.IsLoop(soundName)
                ? ("seam", heard.LoopSeamJump, 0, 0.5f)
                : ("edge", heard.EdgeAmplitude, 0, 0.001f),
        ];
        return from limit in limits
            where !(limit.Value >= limit.Least && limit.Value <= limit.Most)
            select $"{soundName}: {limit.What} {limit.Value}";
    }

    [Fact]
    public void A_music_loop_that_repeats_one_chord_sounds_the_same_in_both_halves()
    {
        const int tolerance = 3;
        AudioManager.LoadSoundsAndTracks();
        var recipe = new SoundRecipe
        {
            Parts = ["glow C4+G4 E4", "pluck*0.5 C5 G4"],
            Step = 8,
            Chords = ["C4", "C4"],
            StepsPerChord = 2,
            Room = 0.5f,
            Loops = true,
        };
        Sounds.Add("The same twice", recipe);

        var samples = Sounds.Render("The same twice").Samples;

        var half = samples.Length / 2;
        for (var i = 0; i < half; i++)
            if (Math.Abs(samples[i] - samples[half + i]) > tolerance)
                Assert.Fail($"{samples[i]} and {samples[half + i]} at {i}");
    }

    [Fact]
    public void Capturing_more_land_at_once_plays_a_higher_sound()
    {
        AudioManager.LoadSoundsAndTracks();
        string[] sizes =
        [
            "ZoneCaptured",
            "ZoneCaptured_Small",
            "ZoneCaptured_Medium",
            "ZoneCaptured_Big",
        ];

        var pitches = sizes.Select(size => new SoundAnalysis(Sounds.Render(size)).Pitch).ToArray();

        Assert.Equal(pitches.Order(), pitches);
    }
}
