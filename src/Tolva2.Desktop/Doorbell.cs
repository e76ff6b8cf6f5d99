using System.IO.Pipes;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>The doorbell of the running game: whoever starts it again, with the same saved state, calls its window.</summary>
sealed partial class Doorbell(string folder)
{
    const int Patience = 1000;
    const int Anybody = -1;

    /// <summary>Elsewhere it is a file, and the usual folder for it may have too long a name.</summary>
    static readonly string Folder = OperatingSystem.IsWindows() ? "" : "/tmp/";

    /// <summary>Each user has one, as nobody can open, or take away, that of somebody else.</summary>
    readonly string _name =
        $"{Folder}Tolva2-"
        + Convert.ToHexString(
            SHA256.HashData(Encoding.UTF8.GetBytes(Environment.UserName + Path.GetFullPath(folder)))
        )[..16];

    /// <summary>Hears it until the program ends.</summary>
    public async Task Listen()
    {
        while (true)
        {
            await using var door = new NamedPipeServerStream(
                _name,
                PipeDirection.In,
                maxNumberOfServerInstances: 1,
                PipeTransmissionMode.Byte,
                PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly
            );
            await door.WaitForConnectionAsync();
            GameWindow.ComeToFront();
        }
    }

    /// <summary>Whether somebody heard it.</summary>
    public bool Ring()
    {
        try
        {
            // Windows lets only the program to the front that was just started, and whom that lets.
            if (OperatingSystem.IsWindows())
                AllowSetForegroundWindow(Anybody);
            using var door = new NamedPipeClientStream(
                ".",
                _name,
                PipeDirection.Out,
                PipeOptions.CurrentUserOnly
            );
            door.Connect(Patience);
            return true;
        }
        catch (Exception e)
            when (e is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    [LibraryImport("user32")]
    private static partial int AllowSetForegroundWindow(int process);
}
