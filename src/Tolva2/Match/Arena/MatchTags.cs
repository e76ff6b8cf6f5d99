namespace Tolva2.Match;

/// <summary>Tags that tell a character what kind of object it has touched.</summary>
public static class MatchTags
{
    public const string Player = "Player";
    public const string Playground = "Playground";
    public const string Trail = "TrailCollider";
    public const string Zone = "Zone";
}
