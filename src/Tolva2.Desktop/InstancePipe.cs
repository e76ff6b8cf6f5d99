using System.IO.Pipes;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>The doorbell of the running game: whoever starts it again, with the same saved state, calls its window.</summary>
sealed partial class InstancePipe(string saveFolder)
{
    const int TimeoutMilliseconds = 1000;
    const int AnyProcess = -1;

    /// <summary>Elsewhere it is a file, and the usual folder for it may have too long a name.</summary>
    static readonly string PipeFolder = OperatingSystem.IsWindows() ? "" : "/tmp/";

    /// <summary>Each user has one, as nobody can open, or take away, that of somebody else.</summary>
    readonly string _name =
        $"{PipeFolder}Tolva2-"
        + Convert.ToHexString(
            SHA256.HashData(
                Encoding.UTF8.GetBytes(Environment.UserName + Path.GetFullPath(saveFolder))
            )
        )[..16];

    /// <summary>Hears it until the program ends.</summary>
    public async Task ListenForSecondInstance()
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
            GameWindow.BringToFront();
        }
    }

    /// <summary>Whether somebody heard it.</summary>
    public bool TrySignalRunningGame()
    {
        try
        {
            // Windows lets only the program to the front that was just started, and whom that lets.
            if (OperatingSystem.IsWindows())
                AllowSetForegroundWindow(AnyProcess);
            using var door = new NamedPipeClientStream(
                ".",
                _name,
                PipeDirection.Out,
                PipeOptions.CurrentUserOnly
            );
            door.Connect(TimeoutMilliseconds);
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
