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
    readonly List<string> _ways = [];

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
                        UIViewConfig.Make<JourneyLike>(UIViewLayerType.Screens),
                    ],
                }
            );
        _navBar = NavBarController.Make(new Kit(), _ui.Object, NavBarTabs.All);
        _navBar.Navigate += (from, to, way) =>
            _ways.Add($"{from ?? "nowhere"} {way.PrevIndex} > {to} {way.NextIndex}");
        foreach (var tab in _navBar.Tabs)
            tab.SetUnlocked(true);
        StartServices(_ui, _navBar);
        RunFrames();
    }

    [Fact]
    public void Only_the_player_is_led_away_by_a_tab()
    {
        var heard = 0;
        Button.AnyClicked += _ => heard++;

        _ui.OpenScreenSync<HomeScreenView>();
        Tab("Skins").PerformClick();
        Tab("Skins").PerformClick();

        Assert.Equal(["Home 2 > Skins 1"], _ways);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_closed_tab_only_explains_itself()
    {
        var asked = 0;
        _navBar.AddLockedClickCallback<WorldScreenView>(() => asked++);
        _navBar.SetUnlockedState<WorldScreenView>(false);

        Tab("World").PerformClick();

        Assert.Equal(1, asked);
        Assert.Empty(_ways);
    }

    [Fact]
    public void The_bar_is_there_for_its_own_screens_only()
    {
        _ui.OpenScreenSync<HomeScreenView>();
        RunFrames(20);
        Assert.True(_navBar.Object.IsActive);

        _ui.OpenScreenSync<JourneyLike>();
        // While the bar leaves, the tab still looks chosen.
        Assert.Same(Tab("Home").Set.ActiveIcon, Tab("Home").Icon.Picture);
        RunFrames(20);
        Assert.False(_navBar.Object.IsActive);

        _navBar.ToggleTabEnabled<HomeScreenView>(false);
        Assert.False(_navBar.IsNavBarScreen<HomeScreenView>());
    }

    [Theory]
    [InlineData(3, 100, "3")]
    [InlineData(100, 100, "99+")]
    [InlineData(250, 0, "250")]
    public void A_badge_with_a_number(int count, int max, string shown)
    {
        _navBar.SetNotificationCount<SkinsScreenView>(count, max);
        Assert.Equal(shown, Badge.Object.GetInChildren<Label>()!.Text);

        Tab("Skins").PerformClick();
        Assert.False(Badge.Object.IsActive);

        Tab("Home").PerformClick();
        Assert.True(Badge.Object.IsActive);
    }

    NavBarNotificationView Badge => Tab("Skins").Badge;

    NavTabView Tab(string name) =>
        _navBar.Object.GetAll<NavTabView>(includeInactive: true).First(tab => tab.Name == name);

    sealed class JourneyLike : UIScreenView;
}
