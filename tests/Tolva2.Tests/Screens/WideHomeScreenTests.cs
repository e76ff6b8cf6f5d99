using Tolva2.Calendar;
using Tolva2.Screens;
using Tolva2.Tests.Engine;

namespace Tolva2.Tests.Screens;

public sealed class WideHomeScreenTests : FullGameTest
{
    [Theory]
    [InlineData(512, 384)]
    [InlineData(640, 360)]
    [InlineData(768, 324)]
    public void At_least_six_event_buttons_fit_into_a_wide_window_without_covering_the_country_or_Play(
        int width,
        int height
    )
    {
        if (!TestWindow.TryOpen(width, height))
        {
            Assert.Skip("There is no screen to open a window on");
            return;
        }
        var home = (HomeScreenView)Ui!.CurrentScreen!;
        var buttons = ServiceController.Get<EventButtonsGroupController>().GetAll().ToArray();
        foreach (var button in buttons)
            button.Initialize();
        for (var i = 0; i < Second; i++)
            GameWindow.RunFrame(FrameSeconds);
        var shown = buttons.Where(button => button.IsShown).Select(it => it.CanvasArea).ToArray();
        Element[] others =
        [
            home.CountryContainer,
            home.CountryProgressBar,
            UserInterface.Find("Play")!,
            UserInterface.Find("Settings")!,
        ];
        var otherAreas = Array.ConvertAll(others, other => other.CanvasArea);
        GameWindow.Close();

        Assert.True(shown.Length >= 6, $"Only {shown.Length} fit");
        foreach (var area in shown)
        {
            Assert.True(area.Y >= 0, $"{area}");
            Assert.DoesNotContain(otherAreas, other => area.Overlaps(other));
        }
    }
}
