using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>
/// Prints the name of each view that opens for the first time. If there is a window, takes a screenshot of the view, and draws no
/// other frames.
/// </summary>
static class ViewScreenshotRecorder
{
    const float SecondsUntilPicture = 1.5f;

    static readonly HashSet<string> SeenViews = [];

    public static async Task StartRecording(string folder)
    {
        Directory.CreateDirectory(folder);
        GameWindow.DrawsOnlyForScreenshots = true;
        await Wait.Until(ServiceController.IsRegistered<UIController>);
        ServiceController.Get<UIController>().ViewOpening += view =>
        {
            if (!SeenViews.Add(view.GetType().Name))
                return;
            Console.WriteLine(
                $"{Clock.UnscaledTime, 5:0} s, after {AnalyticsHelper.GetGameCount(), 2} matches: {view.GetType().Name}"
            );
            if (GameWindow.IsOpen)
                DelayedCall.After(
                    SecondsUntilPicture,
                    () => SaveScreenshot(view, folder),
                    TimeSource.Unscaled
                );
        };
    }

    /// <summary>Takes a screenshot of the view. If it has already closed, waits until it opens again.</summary>
    static void SaveScreenshot(UIView view, string folder)
    {
        var name = view.GetType().Name;
        if (view is { IsOpen: true })
            GameHost
                .TakeScreenshot(Path.Combine(folder, $"{SeenViews.Count:00} {name}.png"))
                .Forget("A picture for the album");
        else
            SeenViews.Remove(name);
    }
}
