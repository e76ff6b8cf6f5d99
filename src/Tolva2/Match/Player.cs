namespace Tolva2.Match;

/// <summary>A character in the arena, steered by the player or by a bot.</summary>
public sealed partial class Player : Component;
