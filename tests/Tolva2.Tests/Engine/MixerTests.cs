namespace Tolva2.Tests.Engine;

public class MixerTests : EngineTest
{
    const int Block = 441;
    const float Quiet = 0.3f;
    const string Notes = "C4:4 E4:4 ";

    public MixerTests()
    {
        Sounds.Load("sounds.json");
        Sounds.Add("One", LoopOf(Notes));
        Sounds.Add("Two", LoopOf(Notes));
        Sounds.Add("Long", LoopOf(string.Concat(Enumerable.Repeat(Notes, 50))));
        foreach (var name in (string[])["One", "Two", "Long"])
            while (Sounds.Find(name)!.ClipIfReady is null)
                Thread.Yield();
    }

    static SoundRecipe LoopOf(string notes) => new() { Parts = [$"glow {notes}"], Loops = true };

    [Fact]
    public void A_music_loop_can_start_in_sync_with_another_one_that_is_already_playing()
    {
        Sounds.Music.Play("One", Quiet);
        var alone = Mix(100);
        Sounds.Music.Stop("One");
        Mix(1);

        var first = Sounds.Music.Play("One", Quiet);
        Mix(37);
        Sounds.Music.Play("Two", Quiet, loopToFollow: first);
        Mix(1);
        var together = Mix(62)[^1];

        Assert.Equal(2 * alone[^1], together, 0.001f);
    }

    [Fact]
    public void A_long_music_loop_sounds_the_same_as_a_short_one_with_the_same_notes()
    {
        Sounds.Music.Play("One", Quiet);
        var expected = Mix(200);
        Sounds.Music.Stop("One");
        Mix(1);

        Sounds.Music.Play("Long", Quiet);
        var heard = Mix(200);

        Assert.InRange(heard.Zip(expected, (one, other) => Math.Abs(one - other)).Max(), 0, 0.005f);
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("pause")]
    [InlineData("mute")]
    [InlineData("look away")]
    public void Sounds_make_no_click_noise_when_stopped_or_paused_or_muted_or_out_of_focus(
        string how
    )
    {
        var sound = Sounds.Effects.Play("One")!;
        var before = Mix(20);

        switch (how)
        {
            case "stop":
                sound.Stop();
                break;
            case "pause":
                Sounds.Effects.Pause();
                break;
            case "mute":
                Sounds.Effects.Volume = 0;
                break;
            case "look away":
                App.SetFocus(false);
                break;
        }
        var after = Mix(2);

        Assert.True(LargestJump([before[^1], .. after]) < 1.5f * LargestJump(before));
        Assert.All(after[Block..], sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void Many_simultaneous_sounds_do_not_exceed_the_maximum_volume()
    {
        foreach (var name in Sounds.Names)
            Sounds.Effects.Play(name, volume: 3);

        Assert.All(Mix(50), sample => Assert.InRange(sample, -1, 1));
    }

    [Fact]
    public void Sounds_still_end_on_time_without_an_audio_device()
    {
        var started = new List<string>();
        Sounds.Started += started.Add;

        var tap = Sounds.Effects.Play("Tap");
        Sounds.Effects.Play("Tap");
        var loop = Sounds.Effects.Play("PlayerEating");
        var unknown = Sounds.Effects.Play("Nobody knows me");
        Run(300);

        Assert.Equal(["Tap", "PlayerEating"], started);
        Assert.False(tap!.IsPlaying);
        Assert.True(loop!.IsPlaying);
        Assert.Null(unknown);
        ExpectError("Nobody knows me");
    }

    /// <summary>The left ear.</summary>
    static float[] Mix(int blocks)
    {
        var heard = new List<float>();
        var output = new float[Block * 2];
        for (var i = 0; i < blocks; i++)
        {
            Mixer.Mix(output);
            heard.AddRange(output.Where((_, at) => at % 2 == 0));
        }
        return [.. heard];
    }

    static float LargestJump(float[] samples) =>
        samples.Zip(samples.Skip(1), (one, next) => Math.Abs(next - one)).Max();
}
