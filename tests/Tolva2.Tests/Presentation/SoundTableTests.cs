using Tolva2.Presentation;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Presentation;

public class SoundTableTests : EngineTest
{
    /// <summary>Whatever a row of the tables says, it has to be pleasant.</summary>
    [Fact, Trait(Program.Length, Program.Long)]
    public void No_sound_clicks_hurts_or_drowns_the_others()
    {
        AudioManager.LoadSounds();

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
    public void Larger_captures_climb()
    {
        AudioManager.LoadSounds();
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
