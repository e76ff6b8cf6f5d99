using Tolva2.Boot;
using Tolva2.Screens;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.XPRoad;

namespace Tolva2.Tests.Boot;

public sealed class HomeScreenAuthorityTests : GameTest
{
    readonly List<string> _events = [];
    readonly HashSet<string> _pendingPopups = ["first", "second", "offer", "another offer"];
    readonly UIController _ui;

    public HomeScreenAuthorityTests()
    {
        _ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(new UIController { Configuration = UIConfiguration.Views });
        var authority = new HomeScreenAuthorityController
        {
            HomeScreenInterrupters = [Fail, () => Show("first"), () => Show("second")],
            OfferInterrupters = [() => Show("offer"), () => Show("another offer")],
        };
        authority.AuthorityCheckCompleted += isQuiet => _events.Add(isQuiet ? "quiet" : "greeted");
        StartServices(_ui, authority, new XPRoadController());
    }

    [Fact]
    public void The_home_screen_checks_every_feature_that_can_open_a_popup_there()
    {
        var authority = new HomeScreenAuthorityController();
        var asked = authority
            .HomeScreenInterrupters.Concat(authority.OfferInterrupters)
            .SelectMany(ask => ask.Method.GetGenericArguments());

        var all = typeof(HomeScreenAuthorityController)
            .Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(IHomeScreenInterrupter)) && !type.IsAbstract);

        Assert.Empty(all.Except(asked));
    }

    [Fact]
    public void The_home_screen_opens_its_popups_one_at_a_time_even_if_one_of_them_fails()
    {
        _ui.OpenScreenSync<HomeScreenView>(handleNavBarAutomatically: false);
        Assert.Empty(_events);
        RunHomeScreenCheck();
        Assert.Equal(["first", "greeted"], _events);

        ClosePopupAndRunCheck();

        Assert.Equal(["first", "greeted", "second", "greeted"], _events);
    }

    [Fact]
    public void The_home_screen_shows_offers_after_other_popups_and_only_one_between_two_matches()
    {
        _pendingPopups.Remove("second");
        _ui.OpenScreenSync<HomeScreenView>(handleNavBarAutomatically: false);
        RunHomeScreenCheck();
        ClosePopupAndRunCheck();
        ClosePopupAndRunCheck();
        Assert.Equal(["first", "greeted", "offer", "greeted", "quiet"], _events);

        EventBus.FireGameStartedAllModes(GameMode.Default);
        EventBus.FireHomeScreenInterruptionPending();

        Assert.Equal(["another offer", "greeted"], _events[5..]);
        ExpectError("broken");
    }

    void ClosePopupAndRunCheck()
    {
        RunFrames(60);
        _ui.CurrentPopup!.Close();
        RunHomeScreenCheck();
    }

    void RunHomeScreenCheck()
    {
        RunFrames(2);
        ExpectError("broken");
    }

    static bool Fail() => throw new InvalidOperationException("broken");

    bool Show(string name)
    {
        if (!_pendingPopups.Remove(name))
            return false;
        _events.Add(name);
        _ui.OpenPopup<LanguagePopupView>();
        return true;
    }
}
