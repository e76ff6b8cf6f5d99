using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Visits every view of the game.</summary>
static class ViewTour
{
    const float SecondsToOpenView = 2;

    /// <summary>Until everything has found its place in a window of another shape.</summary>
    const float SecondsToResize = 0.4f;

    /// <summary>Until whatever greets at home is there.</summary>
    const float SecondsToShowHomePopups = 0.8f;

    /// <summary>Tall and wide.</summary>
    public static readonly (int Width, int Height)[] WindowSizes = [(720, 1280), (1280, 720)];

    public static string GetScreenshotPath(
        string folder,
        string viewName,
        (int Width, int Height) windowSize
    ) => Path.Combine(folder, $"{viewName} {windowSize.Width}x{windowSize.Height}.png");

    /// <summary>Keeps a picture of each at rest; those that are in the folder already are left out.</summary>
    public static Task SaveScreenshots(string folder, string[] viewNames)
    {
        Directory.CreateDirectory(folder);
        GameWindow.DrawsOnlyForScreenshots = true;
        var views = Find(viewNames)
            .Where(view => !File.Exists(GetScreenshotPath(folder, view.Name, WindowSizes[0])));
        return VisitEachView([.. views], view => SaveViewScreenshots(folder, view));
    }

    /// <summary>Only goes there, for whatever watches the screen meanwhile.</summary>
    public static Task VisitViews(string[] viewNames) =>
        VisitEachView(Find(viewNames), _ => Task.CompletedTask);

    /// <summary>Walks over all that can be chosen in each view, with arrows alone.</summary>
    public static async Task ExploreViewsWithArrowKeys(string[] viewNames)
    {
        var hand = new KeyNavigator(usesGamepad: false);
        await VisitEachView(Find(viewNames), _ => hand.ExploreOpenView());
        hand.ThrowIfFaultsFound();
    }

    static Type[] Find(string[] viewNames) =>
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
                    throw new StageException($"{string.Join(", ", open)} stands there");
                await onVisit(view);
            }
            // The others can still be reached.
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

    /// <summary>Who has won a country chooses the next one on the way, and its match begins. Nobody would play it.</summary>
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
