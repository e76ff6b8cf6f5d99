using Tolva2.Audio;
using Tolva2.Engagement;
using Tolva2.Missions;
using Tolva2.Profiles;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Boot;

public class PlayerValuesTests : GameTest
{
    [Fact]
    public void A_volume_switches_its_sounds_off_and_on()
    {
        var settings = new SettingsController();
        settings.SetSoundVolume(0);
        Assert.False(settings.Model.IsSoundActive);

        settings.SetSoundVolume(0.3f);
        Relaunch();
        Assert.True(settings.Model.IsSoundActive);
        Assert.Equal(0.3f, settings.Model.SoundVolume);
    }

    [Fact]
    public void Only_a_better_share_is_kept()
    {
        var statistics = new StatisticsController();
        foreach (var share in new[] { 45.2f, 45.5f, 12f })
            statistics.SetBestScore(share);

        Assert.Equal(45.5f, statistics.Model.BestScore);
    }

    /// <summary>Players read whole percents, and 1 where it was less.</summary>
    [Theory]
    [InlineData(0, 0.6f, false)]
    [InlineData(0.6f, 1.4f, false)]
    [InlineData(1.4f, 2, true)]
    [InlineData(45.2f, 45.9f, false)]
    public void A_best_is_new_where_it_reads_better(float before, float now, bool isNew)
    {
        StatisticsDataModel.Instance.BestScore = before;
        var statistics = new StatisticsController();
        statistics.OnServiceInitialize();

        statistics.SetBestScore(now);

        Assert.Equal(isNew, statistics.IsNewBestScore);
    }

    [Fact]
    public void Playing_time_adds_up_over_launches_and_stands_still_in_a_pause()
    {
        List<long> totals = [];
        Play(seconds: 95);
        Relaunch();
        Play(seconds: 31);
        Clock.PauseUntilReleased(this);
        Run(100, each: 1);

        Assert.Equal([30, 60, 90, 120], totals);

        void Play(int seconds)
        {
            var playtime = new SceneObject().Add<PlaytimeController>();
            playtime.PlaytimeUpdated += totals.Add;
            Serve(playtime);
            Run(seconds * 10, each: 0.1f);
        }
    }

    [Fact]
    public void Nobody_is_nameless()
    {
        var player = PlayerDataModel.Instance;
        Assert.Equal("You", player.LocalPlayerName);
        player.LocalPlayerName = "Ada";
        Assert.Equal("Ada", player.LocalPlayerName);
        player.LocalPlayerName = "  ";
        Assert.Equal("You", player.LocalPlayerName);
    }
}
