namespace Tolva2.Ui;

/// <summary>A message over everything else, which needs none of the game's scenes. It goes when it is destroyed.</summary>
static class HoldingMessage
{
    const int AboveAll = 100;
    const float ButtonWidth = 520;
    const float QuietWidth = 340;
    const float NativeWidth = 820;

    /// <summary>What the player should do comes first; what else can be done stands below it.</summary>
    /// <param name="looksNative">As plain as if the system asked.</param>
    public static SceneObject Show(
        SceneObject owner,
        string title,
        (string Term, Action Click) first,
        (string Term, Action Click)? other = null,
        bool looksNative = false
    )
    {
        var kit = new Kit();
        var canvas = UserInterface.AddCanvas(title, owner, AboveAll);
        var button = looksNative
            ? kit.TextButton(first.Term, first.Click, Palette.PlayerBlue, QuietWidth)
            : kit.Button(first.Term, Palette.Amber, first.Click, ButtonWidth);
        Element[] quiet = other is var (term, click)
            ? [kit.TextButton(term, click, Palette.PlayerBlue, QuietWidth)]
            : [];
        var message = kit.WithBackdrop(
            looksNative
                ? kit.Card(
                    NativeWidth,
                    kit.Text(title, TextStyles.BodyText, NativeWidth - 120, 110),
                    kit.Row([.. quiet, button])
                )
                : kit.Popup(title, close: null, [button, .. quiet])
        );
        MenuFocus.SetDefaultFocus(button);
        canvas.Add(message);
        message.FillParent();
        return canvas.Object;
    }
}
