using System.Runtime.InteropServices;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>
/// Shows messages in the terminal. On Windows, where the program has none, shows them in a message box as long as the game's
/// window is not open.
/// </summary>
static partial class UserMessages
{
    public static void ShowError(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            ShowError($"{entry.Message}\n{entry.Exception}".TrimEnd());
    }

    public static void ShowError(string message) => ShowMessage(message, Console.Error);

    public static void ShowInfo(string text) => ShowMessage(text, Console.Out);

    static void ShowMessage(string text, TextWriter terminal)
    {
        try
        {
            if (OperatingSystem.IsWindows() && !GameWindow.IsOpen)
                MessageBoxW(0, text, "Tolva 2", 0);
            else
                terminal.WriteLine(text);
        }
        catch (IOException)
        {
            // The terminal was closed.
        }
    }

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint owner, string text, string title, uint kind);
}
