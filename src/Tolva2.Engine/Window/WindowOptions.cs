namespace Tolva2.Engine;

public sealed record WindowOptions(string Title)
{
    /// <summary>
    /// Size in pixels. If null, the window opens in its last size or, at the first start, as large as the monitor allows.
    /// </summary>
    public (int Width, int Height)? Size { get; init; }

    /// <summary>Shown in the title bar and the taskbar.</summary>
    public Picture? Icon { get; init; }

    /// <summary>
    /// Whether a test or tool controls the game: frames run as fast as possible, without sound and without the player's input.
    /// </summary>
    public bool IsAutomatedRun { get; init; }
}
