using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>
/// Tells of every view that opens for the first time, in the order in which a player meets them, and keeps a picture of it where there
/// is a window. Nothing else is drawn then.
/// </summary>
static class ViewScreenshotRecorder
{
    const float SecondsUntilPicture = 1.5f;

    static readonly HashSet<string> SeenViews = [];

    public static void StartRecording(string folder)
    {
        Directory.CreateDirectory(folder);
        GameWindow.DrawsOnlyForScreenshots = true;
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

    /// <summary>What went too soon has another chance.</summary>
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
