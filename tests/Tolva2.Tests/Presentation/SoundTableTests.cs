using Tolva2.Audio;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Presentation;

public class SoundTableTests : EngineTest
{
    /// <summary>Whatever a row of the tables says, it has to be pleasant.</summary>
    [Fact, Trait(Program.Length, Program.Long)]
    public void No_sound_clicks_hurts_or_drowns_the_others()
    {
        AudioManager.LoadSoundsAndTracks();

        var complaints = Sounds.Names.AsParallel().AsOrdered().SelectMany(Complaints);

        Assert.Empty(complaints);
    }

    static IEnumerable<string> Complaints(string name)
    {
        var heard = new Hearing(Sounds.Render(name));
        (string What, float Value, float Least, float Most)[] limits =
        [
            ("peak", heard.Peak, 0.05f, 0.71f),
            ("loudness", heard.Loudness, -32, -14),
            ("pitch", heard.Pitch, 250, 2000),
            ("shrillness", heard.Shrillness, 0, 0.05f),
            Sounds.IsLoop(name) ? ("seam", heard.Seam, 0, 0.5f) : ("edge", heard.Edge, 0, 0.001f),
        ];
        return from limit in limits
            where !(limit.Value >= limit.Least && limit.Value <= limit.Most)
            select $"{name}: {limit.What} {limit.Value}";
    }

    [Fact]
    public void The_pieces_of_a_long_loop_fit_together()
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
    public void Larger_captures_climb()
    {
        AudioManager.LoadSoundsAndTracks();
        string[] sizes =
        [
            "ZoneCaptured",
            "ZoneCaptured_Small",
            "ZoneCaptured_Medium",
            "ZoneCaptured_Big",
        ];

        var pitches = sizes.Select(size => new Hearing(Sounds.Render(size)).Pitch).ToArray();

        Assert.Equal(pitches.Order(), pitches);
    }
}
