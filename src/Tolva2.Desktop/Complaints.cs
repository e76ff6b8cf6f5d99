using System.Runtime.InteropServices;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>Errors go to the terminal. Windows gives the program none, so that it shows them itself as long as there is no game to see.</summary>
static partial class Complaints
{
    public static void Tell(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error)
            Tell($"{entry.Message}\n{entry.Exception}".TrimEnd());
    }

    public static void Tell(string complaint) => Say(complaint, Console.Error);

    /// <summary>What somebody asked for.</summary>
    public static void Answer(string text) => Say(text, Console.Out);

    static void Say(string text, TextWriter terminal)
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
