using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Copies texts to the system's clipboard, so that the player can paste them in other programs.</summary>
public static class Clipboard
{
    /// <summary>The text that the game copied last, or an empty string.</summary>
    public static string Text { get; private set; } = "";

    public static void Copy(string text)
    {
        Text = text;
        if (GameWindow.IsOpen)
            Raylib.SetClipboardText(text);
    }
}
