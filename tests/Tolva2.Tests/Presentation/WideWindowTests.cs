using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Tests.Engine;
using Tolva2.Ui;

namespace Tolva2.Tests.Presentation;

public sealed class WideWindowTests : RunningMatchTest
{
    [Theory]
    [InlineData(360, 640, 1)]
    [InlineData(512, 384, 1.33f)]
    [InlineData(640, 360, 1.6f)]
    [InlineData(768, 324, 1.6f)]
    public void HUD_elements_are_larger_in_a_wide_window_but_stay_inside_it_and_do_not_overlap(
        int width,
        int height,
        float scale
    )
    {
        if (!TestWindow.TryOpen(800, 360))
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        GameWindow.RunFrame(FrameSeconds);
        GameWindow.Resize(width, height);
        for (var i = 0; i < Second; i++)
            GameWindow.RunFrame(FrameSeconds);
        var screen = ServiceController.Get<UIController>().GetScreenSync<GameScreenView>()!;
        var bar = (Element)ServiceController.Get<LevelProgressController>().View;
        var areas = screen.CornerElements.Append(bar).Select(part => part.CanvasArea).ToArray();
        var (room, canvas) = (FullWidthElement.WindowWidth, Camera.CanvasArea);
        var map = Assert.Single(screen.CornerElements.OfType<GameplayMinimapView>());
        var settings = UserInterface.Find("Settings")!;
        var canBePressed = UserInterface.IsReachableByPointer(settings);
        GameWindow.Close();

        Assert.Equal(scale, map.CanvasArea.Width / map.Width, 0.01f);
        Assert.True(canBePressed);
        var window = canvas with { X = (canvas.Width - room) / 2, Width = room };
        Assert.All(areas, area => Assert.True(window.Contains(area), $"{area}"));
        foreach (var (i, area) in areas.Index())
            Assert.DoesNotContain(areas[..i], other => area.Overlaps(other));
    }
}
