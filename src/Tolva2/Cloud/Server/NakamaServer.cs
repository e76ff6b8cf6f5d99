namespace Tolva2.Cloud;

/// <summary>The session with the game server.</summary>
public sealed class NakamaServer
{
    /// <summary>How a line to the server begins; trials put their own server here.</summary>
    internal static Func<IGameServerClient>? Connect { get; set; }

    /// <summary>Null while no session was started.</summary>
    public IGameServerClient? Client { get; set; }

    public bool IsUserAuthenticated { get; set; }

    /// <summary>A normal upload may go now, by the time of the last one.</summary>
    public Func<long, bool> CanSaveToCloud { get; set; } = _ => true;

    /// <summary>Begins a new session where the server says that this one is over.</summary>
    public void HandleException(GameServerException error) { }
}
