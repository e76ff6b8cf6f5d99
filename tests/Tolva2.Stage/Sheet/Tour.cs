using Tolva2.Boot;
using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Visits every view of the game.</summary>
static class Tour
{
    const float SecondsToRest = 2;

    /// <summary>Until everything has found its place in a window of another shape.</summary>
    const float SecondsToFit = 0.4f;

    /// <summary>Until whatever greets at home is there.</summary>
    const float SecondsToSettle = 0.8f;

    /// <summary>Tall and wide.</summary>
    public static readonly (int Width, int Height)[] Windows = [(720, 1280), (1280, 720)];

    public static string FileOf(string folder, string view, (int Width, int Height) window) =>
        Path.Combine(folder, $"{view} {window.Width}x{window.Height}.png");

    /// <summary>Keeps a picture of each at rest; those that are in the folder already are left out.</summary>
    public static Task Take(string folder, string[] names)
    {
        Directory.CreateDirectory(folder);
        GameWindow.DrawsOnlyForScreenshots = true;
        var views = Find(names).Where(view => !File.Exists(FileOf(folder, view.Name, Windows[0])));
        return Visit([.. views], view => Photograph(folder, view));
    }

    /// <summary>Only goes there, for whatever watches the screen meanwhile.</summary>
    public static Task Look(string[] names) => Visit(Find(names), _ => Task.CompletedTask);

    /// <summary>Walks over all that can be chosen in each view, with arrows alone.</summary>
    public static async Task Walk(string[] names)
    {
        var hand = new KeyNavigator(usesGamepad: false);
        await Visit(Find(names), _ => hand.ExploreOpenView());
        hand.ReportFaults();
    }

    static Type[] Find(string[] names) =>
        [
            .. UIConfiguration
                .Views.Select(config => config.Type)
                .Where(view => names is [] || names.Contains(view.Name)),
        ];

    static async Task Visit(Type[] views, Func<Type, Task> look)
    {
        foreach (var view in views)
        {
            try
            {
                await ComeHome();
                await Wait.Seconds(SecondsToSettle, TimeSource.Unscaled);
                await ComeHome();
                await Ways.Go(view);
                await Wait.Seconds(SecondsToRest, TimeSource.Unscaled);
                var open = Scenes.FindComponents<UIView>().FindAll(seen => seen.IsOpen);
                if (!open.Exists(seen => seen.GetType() == view))
                    throw new StageException($"{string.Join(", ", open)} stands there");
                await look(view);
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
    static async Task ComeHome()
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

    static async Task Photograph(string folder, Type view)
    {
        try
        {
            foreach (var window in Windows)
            {
                GameWindow.Resize(window.Width, window.Height);
                await Wait.Seconds(SecondsToFit, TimeSource.Unscaled);
                await GameHost.TakeScreenshot(FileOf(folder, view.Name, window));
            }
        }
        finally
        {
            GameWindow.Resize(Windows[0].Width, Windows[0].Height);
        }
    }
}
