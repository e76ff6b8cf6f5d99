namespace Tolva2.Core;

public static class BuildInfo
{
    /// <summary>Grows with every build that players get.</summary>
    public const uint Number = 402;
}
