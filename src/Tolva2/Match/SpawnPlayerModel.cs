namespace Tolva2.Match;

/// <summary>How a character is to be brought into the match.</summary>
[StandIn("the characters of a match")]
public sealed class SpawnPlayerModel;
