using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Opens one view of the game after another, for screenshots and checks.</summary>
static class ViewTour
{
    const float SecondsToOpenView = 2;

    /// <summary>How long the layout takes to adapt to a new window size.</summary>
    const float SecondsToResize = 0.4f;

    /// <summary>How long popups may take to appear on the home screen.</summary>
    const float SecondsToShowHomePopups = 0.8f;

    /// <summary>Sizes of a tall and a wide window, in pixels.</summary>
    public static readonly (int Width, int Height)[] WindowSizes = [(720, 1280), (1280, 720)];

    public static string GetScreenshotPath(
        string folder,
        string viewName,
        (int Width, int Height) windowSize
    ) => Path.Combine(folder, $"{viewName} {windowSize.Width}x{windowSize.Height}.png");

    /// <summary>Takes screenshots of these views, or of all if there are no names. Skips those that are in the folder.</summary>
    public static Task SaveScreenshots(string folder, string[] viewNames)
    {
        GameHost.RequireWindow();
        Directory.CreateDirectory(folder);
        GameWindow.DrawsOnlyForScreenshots = true;
        var views = FindViews(viewNames)
            .Where(view => !File.Exists(GetScreenshotPath(folder, view.Name, WindowSizes[0])));
        return VisitEachView([.. views], view => SaveViewScreenshots(folder, view));
    }

    /// <summary>Opens these views, or all if there are no names, so that <see cref="CutOffElementChecker"/> sees them.</summary>
    public static Task VisitViews(string[] viewNames) =>
        VisitEachView(FindViews(viewNames), _ => Task.CompletedTask);

    /// <summary>Checks that arrow keys reach every element of these views, or of all views if there are no names.</summary>
    public static async Task ExploreViewsWithArrowKeys(string[] viewNames)
    {
        var navigator = new KeyNavigator(usesGamepad: false);
        await VisitEachView(FindViews(viewNames), _ => navigator.ExploreOpenView());
        navigator.ThrowIfFaultsFound();
    }

    static Type[] FindViews(string[] viewNames) =>
        [
            .. UIConfiguration
                .Views.Select(config => config.Type)
                .Where(view => viewNames is [] || viewNames.Contains(view.Name)),
        ];

    static async Task VisitEachView(Type[] views, Func<Type, Task> onVisit)
    {
        foreach (var view in views)
        {
            try
            {
                await ReturnToHomeScreen();
                await Wait.Seconds(SecondsToShowHomePopups, TimeSource.Unscaled);
                await ReturnToHomeScreen();
                await ViewOpener.OpenView(view);
                await Wait.Seconds(SecondsToOpenView, TimeSource.Unscaled);
                var open = Scenes.FindComponents<UIView>().FindAll(seen => seen.IsOpen);
                if (!open.Exists(seen => seen.GetType() == view))
                    throw new StageException(
                        $"It does not open. Open views: {string.Join(", ", open)}"
                    );
                await onVisit(view);
            }
            // If one view fails, the tour goes on with the others.
            catch (Exception e)
            {
                Console.WriteLine($"{view.Name}: {e.Message}");
            }
            GameSceneLoader.ReloadGame();
            await Wait.Until(() =>
                ServiceController.TryGet<UIController>() is { CurrentScreen: not null }
            );
        }
    }

    /// <summary>
    /// Returns to the home screen. After a conquest, the player must choose the next country and a match begins. This ends the
    /// match at once.
    /// </summary>
    static async Task ReturnToHomeScreen()
    {
        var way = ScreenNavigator.ReturnToHomeScreen();
        while (!way.IsCompleted)
        {
            if (
                ServiceController.TryGet<GameplayController>() is
                { IsInGame: true, MainPlayer: { IsDead: false } player } match
            )
                match.FinishGame(player.ZonePercent, win: false, player);
            await Wait.NextFrame;
        }
        await way;
    }

    static async Task SaveViewScreenshots(string folder, Type view)
    {
        try
        {
            foreach (var window in WindowSizes)
            {
                GameWindow.Resize(window.Width, window.Height);
                await Wait.Seconds(SecondsToResize, TimeSource.Unscaled);
                await GameHost.TakeScreenshot(GetScreenshotPath(folder, view.Name, window));
            }
        }
        finally
        {
            GameWindow.Resize(WindowSizes[0].Width, WindowSizes[0].Height);
        }
    }
}
