namespace Tolva2.Engine;

/// <summary>How the window shall be.</summary>
public sealed record WindowOptions(string Title)
{
    /// <summary>In pixels; as large as the monitor allows where nothing is said.</summary>
    public (int Width, int Height)? Size { get; init; }

    /// <summary>What the title bar and the list of open windows show.</summary>
    public Picture? Icon { get; init; }

    /// <summary>Frames follow each other as fast as the machine can, and the player's devices are not asked.</summary>
    public bool IsAutomatedRun { get; init; }
}
