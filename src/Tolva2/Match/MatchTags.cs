namespace Tolva2.Match;

/// <summary>By these the things of a match know each other when they meet.</summary>
public static class MatchTags
{
    public const string Player = "Player";
    public const string Playground = "Playground";
    public const string Trail = "TrailCollider";
    public const string Zone = "Zone";
}
