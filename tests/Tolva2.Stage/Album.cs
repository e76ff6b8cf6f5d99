using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>
/// Tells of every view that opens for the first time, in the order in which a player meets them, and keeps a picture of it where there
/// is a window. Nothing else is drawn then.
/// </summary>
static class Album
{
    const float SecondsToArrive = 1.5f;

    static readonly HashSet<string> Seen = [];

    public static void Begin(string folder)
    {
        Directory.CreateDirectory(folder);
        GameWindow.DrawsOnlyForScreenshots = true;
        ServiceController.Get<UIController>().ViewOpening += view =>
        {
            if (!Seen.Add(view.GetType().Name))
                return;
            Console.WriteLine(
                $"{Clock.UnscaledTime, 5:0} s, after {AnalyticsHelper.GetGameCount(), 2} matches: {view.GetType().Name}"
            );
            if (GameWindow.IsOpen)
                DelayedCall.After(SecondsToArrive, () => Keep(view, folder), TimeSource.Unscaled);
        };
    }

    /// <summary>What went too soon has another chance.</summary>
    static void Keep(UIView view, string folder)
    {
        var name = view.GetType().Name;
        if (view is { IsOpen: true })
            Performance
                .Shot(Path.Combine(folder, $"{Seen.Count:00} {name}.png"))
                .Forget("A picture for the album");
        else
            Seen.Remove(name);
    }
}
