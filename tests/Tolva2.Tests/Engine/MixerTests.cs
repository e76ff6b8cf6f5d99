namespace Tolva2.Tests.Engine;

public class MixerTests : EngineTest
{
    const int SamplesPerBlock = 441;
    const float QuietVolume = 0.3f;
    const string Notes = "C4:4 E4:4 ";

    public MixerTests()
    {
        Sounds.Load("sounds.json");
        Sounds.Add("One", MakeLoop(Notes));
        Sounds.Add("Two", MakeLoop(Notes));
        Sounds.Add("Long", MakeLoop(string.Concat(Enumerable.Repeat(Notes, 50))));
        foreach (var name in (string[])["One", "Two", "Long"])
            while (Sounds.Find(name)!.ClipIfReady is null)
                Thread.Yield();
    }

    static SoundRecipe MakeLoop(string notes) => new() { Parts = [$"glow {notes}"], Loops = true };

    [Fact]
    public void A_music_loop_can_start_in_sync_with_another_one_that_is_already_playing()
    {
        Sounds.Music.Play("One", QuietVolume);
        var alone = MixLeftChannel(100);
        Sounds.Music.Stop("One");
        MixLeftChannel(1);

        var first = Sounds.Music.Play("One", QuietVolume);
        MixLeftChannel(37);
        Sounds.Music.Play("Two", QuietVolume, loopToFollow: first);
        MixLeftChannel(1);
        var together = MixLeftChannel(62)[^1];

        Assert.Equal(2 * alone[^1], together, 0.001f);
    }

    [Fact]
    public void A_long_music_loop_sounds_the_same_as_a_short_one_with_the_same_notes()
    {
        Sounds.Music.Play("One", QuietVolume);
        var expected = MixLeftChannel(200);
        Sounds.Music.Stop("One");
        MixLeftChannel(1);

        Sounds.Music.Play("Long", QuietVolume);
        var heard = MixLeftChannel(200);

        Assert.InRange(heard.Zip(expected, (one, other) => Math.Abs(one - other)).Max(), 0, 0.005f);
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("pause")]
    [InlineData("mute")]
    [InlineData("look away")]
    public void Sounds_make_no_click_noise_when_stopped_or_paused_or_muted_or_if_the_window_loses_focus(
        string action
    )
    {
        var sound = Sounds.Effects.Play("One")!;
        var before = MixLeftChannel(20);

        switch (action)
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
        var after = MixLeftChannel(2);

        Assert.True(LargestJump([before[^1], .. after]) < 1.5f * LargestJump(before));
        Assert.All(after[SamplesPerBlock..], sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void Many_simultaneous_sounds_do_not_exceed_the_maximum_volume()
    {
        foreach (var name in Sounds.Names)
            Sounds.Effects.Play(name, volume: 3);

        Assert.All(MixLeftChannel(50), sample => Assert.InRange(sample, -1, 1));
    }

    [Fact]
    public void Sounds_start_and_end_even_on_a_computer_without_an_audio_device()
    {
        var started = new List<string>();
        Sounds.Started += started.Add;

        var tap = Sounds.Effects.Play("Tap");
        Sounds.Effects.Play("Tap");
        var loop = Sounds.Effects.Play("PlayerEating");
        var unknown = Sounds.Effects.Play("Nobody knows me");
        RunFrames(300);

        Assert.Equal(["Tap", "PlayerEating"], started);
        Assert.False(tap!.IsPlaying);
        Assert.True(loop!.IsPlaying);
        Assert.Null(unknown);
        ExpectError("Nobody knows me");
    }

    /// <summary>Mixes blocks of sound and returns the samples of the left channel.</summary>
    static float[] MixLeftChannel(int blockCount)
    {
        var heard = new List<float>();
        var output = new float[SamplesPerBlock * 2];
        for (var i = 0; i < blockCount; i++)
        {
            Mixer.Mix(output);
            heard.AddRange(output.Where((_, at) => at % 2 == 0));
        }
        return [.. heard];
    }

    static float LargestJump(float[] samples) =>
        samples.Zip(samples.Skip(1), (one, next) => Math.Abs(next - one)).Max();
}
