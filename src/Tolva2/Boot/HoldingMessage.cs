using Tolva2.Ui;

namespace Tolva2.Boot;

/// <summary>A message over everything else, which needs none of the game's scenes. It goes when it is destroyed.</summary>
static class HoldingMessage
{
    const int AboveAll = 100;

    public static SceneObject Show(SceneObject owner, string title, Func<Kit, Element[]> parts)
    {
        var kit = new Kit();
        var canvas = Interface.AddCanvas(title, owner, AboveAll);
        var message = kit.Dimmed(kit.Popup(title, close: null, parts(kit)), null);
        canvas.Add(message);
        message.Stretch();
        return canvas.Object;
    }
}
