using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Photographs whatever opens, once it stands and again some seconds later, so that one sees what a player meets.</summary>
static class Album
{
    static readonly float[] Moments = [0.7f, 2.5f];

    static int _views;

    public static void Begin(string folder)
    {
        Directory.CreateDirectory(folder);
        GameWindow.DrawsOnlyShots = true;
        var ui = ServiceController.Get<UIController>()!;
        ui.ScreenOpened += view => Photograph(view, folder).Forget("The album");
        ui.PopupOpened += view => Photograph(view, folder).Forget("The album");
    }

    static async Task Photograph(UIView view, string folder)
    {
        var place = ++_views;
        var last = 0f;
        foreach (var moment in Moments)
        {
            await Wait.Seconds(moment - last, Pace.Unscaled).WhileAlive(view);
            last = moment;
            if (view.IsAlive() && view.IsOpen)
                await Performance.Shot(
                    Path.Combine(folder, $"{place:000} {view.GetType().Name} {moment}.png")
                );
        }
    }
}
