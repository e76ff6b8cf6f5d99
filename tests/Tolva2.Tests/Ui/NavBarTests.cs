using Tolva2.Boot;
using Tolva2.Screens;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.Wardrobe;
using Tolva2.WorldUi;

namespace Tolva2.Tests.Ui;

public sealed class NavBarTests : GameTest
{
    readonly UIController _ui;
    readonly NavBarController _navBar;
    readonly List<string> _navigations = [];

    public NavBarTests()
    {
        _ui = UserInterface
            .AddCanvas("Interface")
            .Object.Add(
                new UIController
                {
                    Configuration =
                    [
                        UIViewConfig.Make<HomeScreenView>(UIViewLayerType.MainScreens),
                        UIViewConfig.Make<SkinsScreenView>(UIViewLayerType.MainScreens),
                        UIViewConfig.Make<ScreenWithoutTab>(UIViewLayerType.Screens),
                    ],
                }
            );
        _navBar = NavBarController.AddTo(_ui.Get<Element>()!, new UiKit(), NavBarTabs.All);
        _navBar.Navigate += (from, to, way) =>
            _navigations.Add($"{from ?? "nowhere"} {way.PrevIndex} > {to} {way.NextIndex}");
        foreach (var tab in _navBar.Tabs)
            tab.SetUnlocked(true);
        StartServices(_ui, _navBar);
        RunFrames();
    }

    [Fact]
    public void Clicking_a_tab_requests_its_screen_once_and_clicking_it_again_does_nothing()
    {
        var heard = 0;
        Button.AnyClicked += _ => heard++;

        _ui.OpenScreenSync<HomeScreenView>();
        Tab("Skins").PerformClick();
        Tab("Skins").PerformClick();

        Assert.Equal(["Home 2 > Skins 1"], _navigations);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void Clicking_a_locked_tab_opens_no_screen_but_runs_the_callback_for_locked_tabs()
    {
        var asked = 0;
        _navBar.AddLockedClickCallback<WorldScreenView>(() => asked++);
        _navBar.SetUnlockedState<WorldScreenView>(false);

        Tab("World").PerformClick();

        Assert.Equal(1, asked);
        Assert.Empty(_navigations);
    }

    [Fact]
    public void The_nav_bar_is_hidden_on_screens_that_have_no_tab()
    {
        _ui.OpenScreenSync<HomeScreenView>();
        RunFrames(20);
        Assert.True(_navBar.Object.IsActive);

        _ui.OpenScreenSync<ScreenWithoutTab>();
        // The tab stays highlighted while the nav bar slides out.
        Assert.Equal(Palette.PlayerBlue, Tab("Home").Title.Style.Colour);
        RunFrames(20);
        Assert.False(_navBar.Object.IsActive);

        _navBar.ToggleTabEnabled<HomeScreenView>(false);
        Assert.False(_navBar.IsNavBarScreen<HomeScreenView>());
    }

    [Theory]
    [InlineData(3, 100, "3")]
    [InlineData(100, 100, "99+")]
    [InlineData(250, 0, "250")]
    public void The_number_badge_of_a_tab_stops_at_its_maximum_and_is_hidden_while_the_tab_is_active(
        int count,
        int maxShownCount,
        string expectedText
    )
    {
        _navBar.SetNotificationCount<SkinsScreenView>(count, maxShownCount);
        Assert.Equal(expectedText, Badge.Object.GetInChildren<Label>()!.Text);

        Tab("Skins").PerformClick();
        Assert.False(Badge.Object.IsActive);

        Tab("Home").PerformClick();
        Assert.True(Badge.Object.IsActive);
    }

    NavBarNotificationView Badge => Tab("Skins").Badge;

    NavTabView Tab(string name) =>
        _navBar.Object.GetAll<NavTabView>(includeInactive: true).First(tab => tab.Name == name);

    sealed class ScreenWithoutTab : EmptyScreen;
}
