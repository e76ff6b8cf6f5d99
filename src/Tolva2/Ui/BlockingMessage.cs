namespace Tolva2.Ui;

/// <summary>Shows a message above the whole interface, on its own canvas. This works even while the game is loading.</summary>
static class BlockingMessage
{
    const int CanvasOrder = 100;
    const float ButtonWidth = 520;
    const float TextButtonWidth = 340;
    const float NativeCardWidth = 820;

    /// <summary>Shows the message with one or two buttons. Destroy the returned object to close the message.</summary>
    /// <param name="looksNative">Whether the message looks as plain as one of the operating system.</param>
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
            ? MakeNativeButton(mainButton)
            : kit.Button(mainButton.Term, Palette.Amber, mainButton.Click, ButtonWidth);
        Element[] quiet = secondaryButton switch
        {
            null => [],
            { } secondary when looksNative => [MakeNativeButton(secondary)],
            var (term, click) => [kit.QuietButton(term, click)],
        };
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

        Button MakeNativeButton((string Term, Action Click) button) =>
            kit.TextButton(button.Term, button.Click, Palette.PlayerBlue, TextButtonWidth);
    }
}
