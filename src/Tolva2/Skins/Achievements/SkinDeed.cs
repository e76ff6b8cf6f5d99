namespace Tolva2.Skins;

/// <summary>What a player does to earn a skin that nobody sells.</summary>
/// <param name="Share">How much of it is done, from 0 to 1; nothing where that cannot be counted.</param>
public sealed record SkinDeed(string Description, float? Share = null);
