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
    readonly UIController _ui = UserInterface.AddCanvas("Interface").Object.Add(new UIController());

    [Theory]
    [InlineData(360, 640, false)]
    [InlineData(640, 360, true)]
    public void A_toast_appears_above_the_pressed_button_in_a_wide_window_and_centred_in_a_tall_one(
        int width,
        int height,
        bool isWide
    )
    {
        Open(width, height);
        var toasts = _ui.Get<Element>()!.Add(new ToastController(_kit));
        StartServices(_ui, toasts);
        var button = _kit.Button("Play", Palette.Amber, () => toasts.Show("Not yet"));
        var way = _kit.BackButton(() => { }, bottomOffset: new(0, 50));
        var frame = _kit.FullWidthLayers(button.At(ElementLayout.BottomRight, -100, 1300), way);
        _ui.Get<Element>()!.Add(frame);
        RunWindow(0.1f);

        button.PerformClick();
        RunWindow(1);
        var toast = UserInterface.Find("Toast")!.CanvasArea;
        var (pressed, home, canvas) = (button.CanvasArea, way.Button.CanvasArea, Camera.CanvasArea);
        GameWindow.Close();

        Assert.Equal(isWide, toast.Centre.X > canvas.Right && toast.Y > pressed.Top);
        Assert.Equal(!isWide, Math.Abs(toast.Centre.X - canvas.Centre.X) < 1);
        Assert.Equal(isWide, home.X > canvas.Right && home.Y > canvas.Centre.Y);
        Assert.Equal(!isWide, Math.Abs(home.Centre.X - canvas.Centre.X) < 1);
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
    [InlineData(360, 640, false)]
    [InlineData(640, 360, true)]
    public void The_picture_of_a_popup_is_beside_its_text_in_a_wide_window_and_above_it_in_a_tall_one(
        int width,
        int height,
        bool isBeside
    )
    {
        Open(width, height);
        var picture = _kit.PopupPicture(_kit.Icon(Icons.Gem, 300));
        var text = _kit.PlainText("Gems", TextStyles.Strong, 500);
        var popup = _kit.Popup(_kit.PopupTitle(""), close: null, picture, text);
        _ui.Get<Element>()!.Add(_kit.WithBackdrop(popup));
        RunWindow(1);
        var (pictureArea, textArea) = (picture.CanvasArea, text.CanvasArea);
        GameWindow.Close();

        Assert.Equal(isBeside, pictureArea.Right < textArea.X);
        Assert.Equal(!isBeside, pictureArea.Y > textArea.Top);
    }

    [Fact]
    public void A_popup_with_a_picture_is_narrower_in_a_wide_window_if_its_text_is_short()
    {
        Open(640, 360);
        var text = _kit.PlainText("Gems", TextStyles.Strong, 800);
        var picture = _kit.PopupPicture(_kit.Icon(Icons.Gem, 300));
        var popup = _kit.Popup(_kit.PopupTitle(""), close: null, picture, text);
        _ui.Get<Element>()!.Add(_kit.WithBackdrop(popup));
        RunWindow(1);
        var widthOfShortText = popup.Width;
        text.Text = "The shop has many more gems for you";
        RunWindow(1);
        GameWindow.Close();

        Assert.True(widthOfShortText < popup.Width);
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
    [InlineData(640, 360, 0)]
    [InlineData(640, 360, 30)]
    [InlineData(853, 360, 30)]
    public void A_card_grid_set_to_show_three_whole_rows_cuts_off_no_card_in_a_wide_window(
        int width,
        int height,
        int cardToScrollTo
    )
    {
        const float margin = 300;
        Open(width, height);
        var grid = _kit.CardGrid(
            new Insets(30, margin, 30, margin),
            new(300, 400),
            () => new Image("Card"),
            (_, _) => { }
        );
        grid.WholeRowsInWideWindow = 3;
        _ui.Get<Element>()!.Add(grid);
        grid.Show(60);
        grid.ScrollTo(cardToScrollTo);
        RunWindow(0.1f);
        Rect[] cards =
        [
            .. Enumerable
                .Range(0, 60)
                .Select(grid.CardAt)
                .OfType<Element>()
                .Select(card => card.CanvasArea),
        ];
        GameWindow.Close();

        var (bottom, top) = (margin - 1, Camera.CanvasSize.Y - margin + 1);
        var visible = cards.Where(card => card.Top > bottom && card.Y < top).ToArray();
        Assert.Equal(3, visible.DistinctBy(card => MathF.Round(card.Y)).Count());
        Assert.All(visible, card => Assert.True(card.Y >= bottom && card.Top <= top));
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

    [Fact]
    public void An_open_popup_with_two_columns_becomes_narrow_when_the_window_does()
    {
        Open(640, 360);
        var column = _kit.Column(new Element("Setting"));
        var popup = _kit.Popup("Settings", close: null, column).WithWideContent(1400);
        _ui.Get<Element>()!.Add(popup);
        RunWindow(0.5f);
        var wideWidth = popup.Width;

        GameWindow.Resize(360, 640);
        RunWindow(0.5f);
        var narrowWidth = popup.Width;
        GameWindow.Close();

        Assert.Equal(1400, wideWidth - 2 * PopupCard.SideMargin);
        Assert.Equal(PopupCard.ContentWidth, narrowWidth - 2 * PopupCard.SideMargin);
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
