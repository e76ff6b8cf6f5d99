using Tolva2.Match;
using Tolva2.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Screens;

public sealed class HomeTests : MenuTest
{
    [Fact]
    public void Play_starts_one_match_however_often_it_is_pressed()
    {
        var matches = 0;
        ServiceController.Get<GameplayController>()!.OnGameStart += () => matches++;

        Tap("Play");
        ServiceController.Get<HomeController>()!.Play();
        Run(120);

        Assert.Equal(1, matches);
        Assert.IsType<GameScreenView>(Ui!.CurrentScreen);
        Assert.False(Interface.Find("Nav Bar") is { Object.IsActive: true });
    }

    [Fact]
    public void Home_shows_what_has_changed_since_it_was_opened()
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 62;

        ServiceController.Get<HomeController>()!.Open();

        var home = (HomeScreenView)Ui!.CurrentScreen!;
        Assert.Equal(0.62f, home.CountryView.Progress);
        Assert.Equal(0.62f, home.ProgressBar.Share);
    }

    [Fact]
    public void A_tab_that_is_not_there_yet_says_so()
    {
        Tap("Shop");

        Assert.NotNull(Interface.Find("Toast"));
        Assert.IsType<HomeScreenView>(Ui!.CurrentScreen);
    }
}
