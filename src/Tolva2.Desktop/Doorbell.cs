using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Tolva2.Engine;

namespace Tolva2.Desktop;

/// <summary>The doorbell of the running game: whoever starts it again, with the same saved state, calls its window.</summary>
sealed class Doorbell(string folder)
{
    const int Patience = 1000;

    readonly string _name =
        "Tolva2-"
        + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))))[
            ..16
        ];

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
}
