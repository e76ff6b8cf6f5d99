using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>A message over everything else, which needs none of the game's scenes. It goes when it is destroyed.</summary>
static class HoldingMessage
{
    const int AboveAll = 100;
    const float ButtonWidth = 520;

    /// <summary>What the player should do comes first; what else can be done stands below it.</summary>
    public static SceneObject Show(
        SceneObject owner,
        string title,
        (string Term, Action Click) first,
        (string Term, Action Click) other
    )
    {
        var kit = new Kit();
        var canvas = Interface.AddCanvas(title, owner, AboveAll);
        var message = kit.Dimmed(
            kit.Popup(
                title,
                close: null,
                kit.Button(first.Term, Palette.Go, first.Click, ButtonWidth),
                kit.TextButton(other.Term, other.Click, Palette.You)
            )
        );
        canvas.Add(message);
        message.Stretch();
        return canvas.Object;
    }
}
