using Tolva2.Boot;
using Tolva2.Shop;
using Tolva2.Tests.Core;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Ui;

/// <summary>A tall window is held like a phone; a wide one has other places, and more room.</summary>
public sealed class WideMenusTests : GameTest
{
    readonly Kit _kit = new();
    readonly UIController _ui = UserInterface.AddCanvas("Interface").Object.Add(new UIController());

    [Theory]
    [InlineData(360, 640, false)]
    [InlineData(640, 360, true)]
    public void A_message_rises_above_what_was_pressed_and_the_way_out_stands_in_the_corner(
        int width,
        int height,
        bool isWide
    )
    {
        Open(width, height);
        var toasts = ToastController.Make(_kit, _ui.Object);
        StartServices(_ui, toasts);
        var button = _kit.Button("Play", Palette.Amber, () => toasts.Show("Not yet"));
        var way = _kit.BackButton(() => { }, bottomOffset: new(0, 50));
        var frame = _kit.FullWidthLayers(button.At(ElementLayout.BottomRight, -100, 1300), way);
        _ui.Get<Element>()!.Add(frame);
        See(0.1f);

        button.PerformClick();
        See(1);
        var toast = UserInterface.Find("Toast")!.CanvasArea;
        var (pressed, home, canvas) = (button.CanvasArea, way.Button.CanvasArea, Camera.CanvasArea);
        GameWindow.Close();

        Assert.Equal(isWide, toast.Centre.X > canvas.Right && toast.Y > pressed.Top);
        Assert.Equal(!isWide, Math.Abs(toast.Centre.X - canvas.Centre.X) < 1);
        Assert.Equal(isWide, home.X > canvas.Right && home.Y > canvas.Centre.Y);
        Assert.Equal(!isWide, Math.Abs(home.Centre.X - canvas.Centre.X) < 1);
    }

    [Fact]
    public void The_chosen_tab_covers_no_other()
    {
        Open(640, 360);
        var bar = NavBarController.Make(_kit, _ui.Object, NavBarTabs.All);
        StartServices(_ui, bar);
        See(0.1f);
        var selection = bar
            .Object.GetAll<Image>(includeInactive: true)
            .First(it => it.Name == "Selection");
        var tabs = bar.Tabs.Where(tab => tab.Object.IsActive).ToArray();
        foreach (var tab in tabs)
        {
            tab.SetUnlocked(true);
            tab.PerformClick();
            See(0.5f);
            Assert.All(tabs, other => Assert.Equal(tab == other, IsCovered(other)));
        }
        GameWindow.Close();

        bool IsCovered(Element tab) =>
            selection.CanvasArea.Intersection(tab.CanvasArea) is { Width: > 0, Height: > 0 };
    }

    [Theory]
    [InlineData(360, 640, 1, false)]
    [InlineData(640, 360, 1.35f, true)]
    public void Cards_grow_and_small_groups_stand_in_the_middle(
        int width,
        int height,
        float growth,
        bool isCentred
    )
    {
        Open(width, height);
        var grid = _kit.CardGrid(
            new Insets(30, 200, 30, 200),
            new(300, 400),
            () => Element.New<Image>("Card"),
            (_, _) => { }
        );
        grid.MaxColumns = 3;
        _ui.Get<Element>()!.Add(grid);
        grid.Show(3, 1);
        See(0.1f);
        var (middle, alone) = (grid.CardAt(1)!, grid.CardAt(3)!);
        var (scale, isBelow) = (
            middle.ParentElement!.CanvasArea.Width / 300,
            Math.Abs(middle.CanvasCentre.X - alone.CanvasCentre.X) < 1
        );
        GameWindow.Close();

        Assert.Equal(growth, scale, 0.01f);
        Assert.Equal(isCentred, isBelow);
    }

    [Theory]
    [InlineData(640, 360, 6)]
    [InlineData(640, 400, 6)]
    [InlineData(840, 360, 4)]
    public void A_wide_window_shows_all_of_the_shop_in_full_rows(int width, int height, int count)
    {
        const float foot = 345;
        Open(width, height);
        var parts = Enumerable.Range(0, count).Select(_ => Element.New<Image>("Part")).ToArray();
        foreach (var part in parts)
            part.SetSize(ShopSection.SectionSize);
        _ui.Get<Element>()!.Add(_kit.ResponsiveGrid(new(30, 190, 30, foot), [.. parts]));
        See(0.1f);
        var (last, right) = (parts[^1].CanvasArea, parts.Max(part => part.CanvasArea.Right));
        GameWindow.Close();

        Assert.True(last.Y >= foot);
        Assert.Equal(right, last.Right, 1f);
    }

    static void Open(int width, int height)
    {
        if (!TestWindow.TryOpen(width, height))
            Assert.Skip("There is no screen to open a window on");
    }

    static void See(float seconds)
    {
        for (var time = 0f; time < seconds; time += (float)FrameSeconds)
            GameWindow.RunFrame(FrameSeconds);
    }
}
