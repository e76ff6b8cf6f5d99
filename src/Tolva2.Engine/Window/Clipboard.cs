using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>What the game lets the player paste elsewhere.</summary>
public static class Clipboard
{
    /// <summary>What the game copied last.</summary>
    public static string Text { get; private set; } = "";

    public static void Copy(string text)
    {
        Text = text;
        if (GameWindow.IsOpen)
            Raylib.SetClipboardText(text);
    }
}
