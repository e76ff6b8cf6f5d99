using Tolva2.Boot;
using Tolva2.Screens;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Boot;

public sealed class HomeScreenAuthorityTests : GameTest
{
    readonly List<string> _notes = [];
    readonly HashSet<string> _wanting = ["first", "second", "offer", "another offer"];
    readonly UIController _ui;

    public HomeScreenAuthorityTests()
    {
        _ui = UserInterface.AddCanvas("Interface").Object.Add(new UIController());
        var authority = new HomeScreenAuthorityController
        {
            Checkers = [Fail, () => Show("first"), () => Show("second")],
            OfferCheckers = [() => Show("offer"), () => Show("another offer")],
        };
        authority.AuthorityCheckCompleted += isQuiet => _notes.Add(isQuiet ? "quiet" : "greeted");
        Serve(_ui, authority);
    }

    [Fact]
    public void Whoever_has_something_to_show_at_home_is_asked()
    {
        var authority = new HomeScreenAuthorityController();
        var asked = authority
            .Checkers.Concat(authority.OfferCheckers)
            .SelectMany(ask => ask.Method.GetGenericArguments());

        var all = typeof(HomeScreenAuthorityController)
            .Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(IHomeScreenChecker)) && !type.IsAbstract);

        Assert.Empty(all.Except(asked));
    }

    [Fact]
    public void One_thing_at_a_time_greets_the_player_and_a_broken_one_holds_nobody_up()
    {
        _ui.OpenScreenSync<HomeScreenView>(handleNavBarAutomatically: false);
        Assert.Empty(_notes);
        Greet();
        Assert.Equal(["first", "greeted"], _notes);

        CloseAndGreet();

        Assert.Equal(["first", "greeted", "second", "greeted"], _notes);
    }

    [Fact]
    public void An_offer_comes_last_and_the_next_one_after_another_match()
    {
        _wanting.Remove("second");
        _ui.OpenScreenSync<HomeScreenView>(handleNavBarAutomatically: false);
        Greet();
        CloseAndGreet();
        CloseAndGreet();
        Assert.Equal(["first", "greeted", "offer", "greeted", "quiet"], _notes);

        EventBus.FireGameStartedAllModes(GameMode.Default);
        EventBus.FireHomeScreenCheckRequested();

        Assert.Equal(["another offer", "greeted"], _notes[5..]);
        ExpectError("broken");
    }

    void CloseAndGreet()
    {
        Run(60);
        _ui.CurrentPopup!.Close();
        Greet();
    }

    void Greet()
    {
        Run(2);
        ExpectError("broken");
    }

    static bool Fail() => throw new InvalidOperationException("broken");

    bool Show(string name)
    {
        if (!_wanting.Remove(name))
            return false;
        _notes.Add(name);
        _ui.OpenPopup<LanguagePopupView>();
        return true;
    }
}
