using Tolva2.Engagement;
using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Tests.Core;
using Tolva2.World;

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

    [Fact]
    public void Playing_time_adds_up_over_launches_and_stands_still_in_a_pause()
    {
        List<long> totals = [];
        Play(seconds: 95);
        Relaunch();
        Play(seconds: 31);
        Clock.Hold(this);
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
