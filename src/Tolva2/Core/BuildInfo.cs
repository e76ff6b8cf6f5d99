namespace Tolva2.Core;

public static class BuildInfo
{
    /// <summary>Version of the game that players see.</summary>
    public const string Version = "1.0.0";

    /// <summary>Increases with every build that is released.</summary>
    public const uint Number = 402;
}
