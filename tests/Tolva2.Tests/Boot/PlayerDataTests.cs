using Tolva2.Audio;
using Tolva2.Engagement;
using Tolva2.Missions;
using Tolva2.Profiles;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Boot;

public class PlayerDataTests : GameTest
{
    [Fact]
    public void Sound_effects_are_off_at_volume_0_and_on_again_at_a_higher_volume()
    {
        StartServices(new AudioManager());
        var settings = new SettingsController();
        settings.SetSoundVolume(0);
        Assert.False(settings.Model.IsSoundActive);

        settings.SetSoundVolume(0.3f);
        RestartProgram();
        Assert.True(settings.Model.IsSoundActive);
        Assert.Equal(0.3f, settings.Model.SoundVolume);
    }

    [Fact]
    public void The_best_land_share_of_the_player_is_replaced_only_by_a_higher_one()
    {
        var statistics = new StatisticsController();
        StartServices(statistics);
        foreach (var share in new[] { 45.2f, 45.5f, 12f })
            statistics.SetBestScore(share);

        Assert.Equal(45.5f, statistics.Model.BestScore);
    }

    /// <summary>The game rounds percents down, and shows 1 percent for any share below that.</summary>
    [Theory]
    [InlineData(0, 0.6f, false)]
    [InlineData(0.6f, 1.9f, false)]
    [InlineData(1.9f, 2, true)]
    [InlineData(45.2f, 45.9f, false)]
    [InlineData(45.9f, 46.1f, true)]
    public void A_best_land_share_counts_as_new_only_if_it_is_higher_in_whole_percents(
        float before,
        float now,
        bool isNew
    )
    {
        StatisticsDataModel.Instance.BestScore = before;
        var statistics = new StatisticsController();
        StartServices(statistics);

        statistics.SetBestScore(now);

        Assert.Equal(isNew, statistics.IsNewBestScore);
    }

    [Fact]
    public void Total_playing_time_is_kept_after_a_restart_and_does_not_grow_while_the_game_is_paused()
    {
        List<long> totals = [];
        Play(seconds: 95);
        RestartProgram();
        Play(seconds: 31);
        Clock.PauseUntilReleased(this);
        RunFrames(100, frameSeconds: 1);

        Assert.Equal([30, 60, 90, 120], totals);

        void Play(int seconds)
        {
            var playtime = new SceneObject().Add<PlaytimeController>();
            playtime.PlaytimeUpdated += totals.Add;
            StartServices(playtime);
            RunFrames(seconds * 10, frameSeconds: 0.1f);
        }
    }

    [Fact]
    public void A_player_without_a_name_is_called_You()
    {
        var player = PlayerDataModel.Instance;
        Assert.Equal("You", player.LocalPlayerName);
        player.LocalPlayerName = "Ada";
        Assert.Equal("Ada", player.LocalPlayerName);
        player.LocalPlayerName = "  ";
        Assert.Equal("You", player.LocalPlayerName);
    }
}
