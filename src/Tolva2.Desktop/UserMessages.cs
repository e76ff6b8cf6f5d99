using System.Runtime.InteropServices;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>Errors go to the terminal. Windows gives the program none, so that it shows them itself as long as there is no game to see.</summary>
static partial class UserMessages
{
    public static void ShowError(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            ShowError($"{entry.Message}\n{entry.Exception}".TrimEnd());
    }

    public static void ShowError(string message) => ShowMessage(message, Console.Error);

    /// <summary>What somebody asked for.</summary>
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
