using Tolva2.Boot;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Visits every view of the game and keeps a picture of each at rest; those that are in the folder already are left out.</summary>
static class Tour
{
    const float SecondsToRest = 2.5f;

    /// <summary>Until whatever greets at home is there.</summary>
    const float SecondsToSettle = 1;

    public static async Task Take(string folder, string[] names)
    {
        Directory.CreateDirectory(folder);
        GameWindow.DrawsOnlyShots = true;
        foreach (var view in UIConfiguration.Views.Select(config => config.Type))
        {
            var file = Path.Combine(folder, $"{view.Name}.png");
            if (File.Exists(file) || (names is not [] && !names.Contains(view.Name)))
                continue;
            try
            {
                await Regular.ComeHome();
                await Wait.Seconds(SecondsToSettle, Pace.Unscaled);
                await Regular.ComeHome();
                await Ways.Go(view);
                await Wait.Seconds(SecondsToRest, Pace.Unscaled);
                var open = Scenes.FindAll<UIView>().FindAll(seen => seen.IsOpen);
                if (!open.Exists(seen => seen.GetType() == view))
                    throw new StageException($"{string.Join(", ", open)} stands there");
                await Performance.Shot(file);
            }
            catch (Exception e)
            {
                Console.WriteLine($"{view.Name}: {e.Message}");
            }
            GameSceneLoader.ReloadGame();
            await Wait.Until(() => ServiceController.TryGet<UIController>() is { CurrentScreen: not null });
        }
    }
}
