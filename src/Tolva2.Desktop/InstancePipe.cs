using System.IO.Pipes;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>
/// Named pipe of the running game. If the player starts the game again with the same save folder, the second process uses the
/// pipe to bring the first one's window to the front.
/// </summary>
sealed partial class InstancePipe(string saveFolder)
{
    const int TimeoutMilliseconds = 1000;
    const int AnyProcess = -1;

    /// <summary>After this many failed connections in a row, the pipe itself must be broken.</summary>
    const int MaxFailedConnections = 10;

    /// <summary>On Linux and macOS, a pipe is a file. Its path could get too long in the default folder.</summary>
    static readonly string PipeFolder = OperatingSystem.IsWindows() ? "" : "/tmp/";

    /// <summary>Differs for each save folder and each user, because users cannot open each other's pipes.</summary>
    readonly string _name =
        $"{PipeFolder}Tolva2-"
        + Convert.ToHexString(
            SHA256.HashData(
                Encoding.UTF8.GetBytes(Environment.UserName + Path.GetFullPath(saveFolder))
            )
        )[..16];

    /// <summary>
    /// Brings the window to the front whenever the game is started again. Runs until the program ends, or throws an exception if
    /// the pipe is broken.
    /// </summary>
    public async Task ListenForSecondInstance()
    {
        var failedConnections = 0;
        while (true)
        {
            await using var pipe = new NamedPipeServerStream(
                _name,
                PipeDirection.In,
                maxNumberOfServerInstances: 1,
                PipeTransmissionMode.Byte,
                PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly
            );
            try
            {
                await pipe.WaitForConnectionAsync();
                failedConnections = 0;
            }
            catch (Exception e)
                when (e is IOException or SocketException or UnauthorizedAccessException)
            {
                // The second process closes the pipe at once, sometimes before the connection is complete here.
                if (++failedConnections == MaxFailedConnections)
                    throw;
            }
            GameWindow.BringToFront();
        }
    }

    /// <summary>Asks the running game to bring its window to the front. Returns false if no game responds.</summary>
    public bool TrySignalRunningGame()
    {
        try
        {
            // On Windows, only the program that was started last may bring a window to the front. It passes this right on.
            if (OperatingSystem.IsWindows())
                AllowSetForegroundWindow(AnyProcess);
            using var pipe = new NamedPipeClientStream(
                ".",
                _name,
                PipeDirection.Out,
                PipeOptions.CurrentUserOnly
            );
            pipe.Connect(TimeoutMilliseconds);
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
