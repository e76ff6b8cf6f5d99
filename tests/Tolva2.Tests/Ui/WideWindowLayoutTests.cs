using Tolva2.Boot;
using Tolva2.Shop;
using Tolva2.Tests.Core;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

/// <summary>Tests for windows that are wider than the canvas, where some elements have other positions.</summary>
public sealed class WideWindowLayoutTests : GameTest
{
    readonly UiKit _kit = new();
    readonly UIController _ui = UserInterface
        .AddCanvas("Interface")
        .Object.Add(new UIController { Configuration = UIConfiguration.Views });

    [Theory]
    [InlineData(360, 640, false)]
    [InlineData(640, 360, true)]
    public void The_back_button_is_in_the_upper_right_corner_of_a_wide_window_and_below_the_middle_of_a_tall_one(
        int width,
        int height,
        bool isWide
    )
    {
        Open(width, height);
        var back = _kit.BackButton(() => { }, bottomOffset: new(0, 50));
        _ui.Get<Element>()!.Add(back);
        RunWindow(0.1f);
        var (button, canvas) = (back.Button.CanvasArea, Camera.CanvasArea);
        GameWindow.Close();

        Assert.Equal(isWide, button.X > canvas.Right && button.Y > canvas.Centre.Y);
        Assert.Equal(!isWide, Math.Abs(button.Centre.X - canvas.Centre.X) < 1);
    }

    [Fact]
    public void The_selection_behind_the_active_tab_overlaps_no_other_tab_in_a_wide_window()
    {
        Open(640, 360);
        var bar = NavBarController.AddTo(_ui.Get<Element>()!, _kit, NavBarTabs.All);
        StartServices(_ui, bar);
        RunWindow(0.1f);
        var selection = bar
            .Object.GetAll<Image>(includeInactive: true)
            .First(it => it.Name == "Selection");
        var tabs = bar.Tabs.Where(tab => tab.Object.IsActive).ToArray();
        foreach (var tab in tabs)
        {
            tab.SetUnlocked(true);
            tab.PerformClick();
            RunWindow(0.5f);
            Assert.All(tabs, other => Assert.Equal(tab == other, IsCovered(other)));
        }
        GameWindow.Close();

        bool IsCovered(Element tab) => selection.CanvasArea.Overlaps(tab.CanvasArea);
    }

    [Theory]
    [InlineData(360, 640, 1, false)]
    [InlineData(640, 360, 1.35f, true)]
    public void Cards_in_a_grid_are_larger_and_small_groups_are_centred_in_a_wide_window(
        int width,
        int height,
        float expectedScale,
        bool isCentred
    )
    {
        Open(width, height);
        var grid = _kit.CardGrid(
            new Insets(30, 200, 30, 200),
            new(300, 400),
            () => new Image("Card"),
            (_, _) => { }
        );
        grid.MaxColumns = 3;
        _ui.Get<Element>()!.Add(grid);
        grid.Show(3, 1);
        RunWindow(0.1f);
        var (middle, alone) = (grid.CardAt(1)!, grid.CardAt(3)!);
        var (scale, isBelow) = (
            middle.ParentElement!.CanvasArea.Width / 300,
            Math.Abs(middle.CanvasCentre.X - alone.CanvasCentre.X) < 1
        );
        GameWindow.Close();

        Assert.Equal(expectedScale, scale, 0.01f);
        Assert.Equal(isCentred, isBelow);
    }

    [Theory]
    [InlineData(640, 360, 1000, 1000, 1000, 1000, 1000, 1000)]
    [InlineData(640, 400, 1000, 1000, 1000, 1000, 1000, 1000)]
    [InlineData(640, 400, 520, 770, 895, 1000, 1000, 1000, 1000)]
    [InlineData(640, 360, 520, 1000, 1000, 1000, 1000)]
    [InlineData(840, 360, 1000, 1000, 1000, 1000)]
    public void All_panels_of_a_grid_fit_into_a_wide_window_and_the_last_row_is_full(
        int width,
        int height,
        params int[] sectionWidths
    )
    {
        const float foot = 345;
        Open(width, height);
        var parts = sectionWidths.Select(_ => new Image("Part")).ToArray();
        foreach (var (part, sectionWidth) in parts.Zip(sectionWidths))
            part.SetSize(new(sectionWidth, ShopSection.SectionSize.Y));
        _ui.Get<Element>()!.Add(_kit.ResponsiveGrid(new(30, 190, 30, foot), [.. parts]));
        RunWindow(0.1f);
        var (last, right) = (parts[^1].CanvasArea, parts.Max(part => part.CanvasArea.Right));
        GameWindow.Close();

        Assert.True(last.Y >= foot);
        Assert.Equal(right, last.Right, 1f);
    }

    [Fact]
    public void A_low_panel_of_a_grid_becomes_as_high_as_its_neighbour_and_leaves_space_for_the_next_row()
    {
        Open(640, 360);
        var parts = Array.ConvertAll([620, 530, 530, 530], height =>
        {
            var part = new Image("Part");
            part.SetSize(new(1300, height));
            return part;
        });
        _ui.Get<Element>()!.Add(_kit.ResponsiveGrid(new(30, 190, 30, 345), [.. parts]));
        RunWindow(0.1f);
        var areas = Array.ConvertAll(parts, part => part.CanvasArea);
        GameWindow.Close();

        Assert.Equal(areas[0].Height, areas[1].Height, 1f);
        Assert.True(areas[2].Height < areas[0].Height);
        Assert.True(areas[2].Top < areas[1].Y);
    }

    [Theory]
    [InlineData(360, 640)]
    [InlineData(480, 360)]
    [InlineData(640, 360)]
    public void Sections_of_the_shop_do_not_overlap_in_a_window_of_any_width(int width, int height)
    {
        Open(width, height);
        ShopSection[] sections =
        [
            new ChestsShopSection(_kit),
            new FreeDealsShopSection(_kit),
            new CardOffersShopSection(_kit),
            new ShopPacksView(_kit, Currency.GE),
            new ShopPacksView(_kit, Currency.SK),
            new ShopPacksView(_kit, Currency.CO),
        ];
        _ui.Get<Element>()!.Add(_kit.ResponsiveGrid(new(30, 190, 30, 345), sections));
        RunWindow(0.1f);
        var areas = Array.ConvertAll(sections, section => section.CanvasArea);
        GameWindow.Close();

        for (var i = 0; i < areas.Length; i++)
            Assert.All(areas[..i], area =>
                Assert.False(area.Intersection(areas[i]) is { Width: > 1, Height: > 1 })
            );
    }

    static void Open(int windowWidth, int windowHeight)
    {
        if (!TestWindow.TryOpen(windowWidth, windowHeight))
            Assert.Skip("There is no screen to open a window on");
    }

    static void RunWindow(float seconds)
    {
        for (var time = 0f; time < seconds; time += (float)FrameSeconds)
            GameWindow.RunFrame(FrameSeconds);
    }
}
