using Tolva2.Audio;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Presentation;

public class AudioTests : GameTest
{
    readonly AudioManager _audio = new();
    readonly List<string> _started = [];

    static SettingsDataModel Settings => SettingsDataModel.Instance;

    public AudioTests()
    {
        (Settings.IsMusicActive, Settings.MusicVolume) = (true, 0.5f);
        Sounds.Started += _started.Add;
        _audio.OnServiceInitialize();
    }

    [Fact]
    public void The_calm_music_fades_out_while_the_music_for_matches_fades_in()
    {
        var (calm, driving) = (Loop("_Ambient"), Loop("_Music"));
        var before = (calm.Volume, driving.Volume);

        _audio.SwitchMusic(1, MusicType.Music);
        RunFrames(30);
        var between = (calm.Volume, driving.Volume);
        RunFrames(40);

        Assert.Equal((0.4f, 0), before);
        Assert.InRange(between.Item1, 0.05f, 0.35f);
        Assert.InRange(between.Item2, 0.05f, 0.45f);
        Assert.Equal((0, 0.5f), (calm.Volume, driving.Volume));
    }

    [Fact]
    public void Music_that_is_switched_off_and_on_in_the_settings_starts_with_its_calm_version()
    {
        _audio.SwitchMusic(0, MusicType.Music);
        Settings.IsMusicActive = false;
        _audio.SetMusic();
        _audio.SwitchMusic(0, MusicType.None);
        Assert.Empty(Sounds.Music.PlayingSounds);

        Settings.IsMusicActive = true;
        _audio.SetMusic();

        Assert.True(_audio.IsAmbientAudible);
        Assert.Equal(0.4f, Loop("_Ambient").Volume);
    }

    [Fact]
    public void Two_music_tracks_alternate_from_one_start_of_the_game_to_the_next()
    {
        var first = Loop("_Music").Name;
        Settings.SoundVolume = 0.3f;
        RestartProgram();

        _audio.OnServiceInitialize();
        var second = Loop("_Music").Name;
        Assert.Equal(0.3f, Sounds.Effects.Volume);
        RestartProgram();
        _audio.OnServiceInitialize();

        Assert.NotEqual(first, second);
        Assert.Equal(first, Loop("_Music").Name);
    }

    [Fact]
    public void Switching_sounds_off_stops_those_that_are_playing_and_prevents_new_ones()
    {
        _audio.Play("PlayerEating");
        _started.Clear();

        Settings.IsSoundActive = false;
        _audio.SetSound();
        _audio.Play("Tap");

        Assert.Empty(_started);
        Assert.Empty(Sounds.Effects.PlayingSounds);
    }

    [Fact]
    public void Pausing_a_match_silences_its_sounds_but_button_clicks_are_still_heard()
    {
        _audio.Play("PlayerEating");
        _audio.Pause();
        _audio.Play("Tap");

        Assert.Equal(
            ["Tap"],
            Sounds.Effects.PlayingSounds.Where(s => !s.IsPaused).Select(s => s.Name)
        );
    }

    [Fact]
    public void A_percentage_that_counts_up_plays_a_tick_sound_at_each_new_whole_percent()
    {
        StartServices(_audio);
        _started.Clear();
        var ticking = new AudioTickingController("GM_Tick");

        foreach (var value in (float[])[0.004f, 0.009f, 0.012f, 0.013f, 0.05f])
        {
            ticking.UpdateValue(value);
            RunFrames(5);
        }

        Assert.Equal(["GM_Tick", "GM_Tick"], _started);
    }

    static PlayingSound Loop(string ending) =>
        Assert.Single(Sounds.Music.PlayingSounds, loop => loop.Name.EndsWith(ending));
}
