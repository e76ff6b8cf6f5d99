namespace Tolva2.Ui;

/// <summary>A message over everything else, which needs none of the game's scenes. It goes when it is destroyed.</summary>
static class BlockingMessage
{
    const int CanvasOrder = 100;
    const float ButtonWidth = 520;
    const float TextButtonWidth = 340;
    const float NativeCardWidth = 820;

    /// <summary>What the player should do comes first; what else can be done stands below it.</summary>
    /// <param name="looksNative">As plain as if the system asked.</param>
    public static SceneObject Show(
        SceneObject owner,
        string title,
        (string Term, Action Click) mainButton,
        (string Term, Action Click)? secondaryButton = null,
        bool looksNative = false
    )
    {
        var kit = new UiKit();
        var canvas = UserInterface.AddCanvas(title, owner, CanvasOrder);
        var button = looksNative
            ? kit.TextButton(mainButton.Term, mainButton.Click, Palette.PlayerBlue, TextButtonWidth)
            : kit.Button(mainButton.Term, Palette.Amber, mainButton.Click, ButtonWidth);
        Element[] quiet = secondaryButton is var (term, click)
            ? [kit.TextButton(term, click, Palette.PlayerBlue, TextButtonWidth)]
            : [];
        var message = kit.WithBackdrop(
            looksNative
                ? kit.Card(
                    NativeCardWidth,
                    kit.Text(title, TextStyles.BodyText, NativeCardWidth - 120, 110),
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
