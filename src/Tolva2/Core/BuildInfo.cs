namespace Tolva2.Core;

public static class BuildInfo
{
    /// <summary>What players call this state of the game.</summary>
    public const string Version = "1.0.0";

    /// <summary>Grows with every build that players get.</summary>
    public const uint Number = 402;
}
