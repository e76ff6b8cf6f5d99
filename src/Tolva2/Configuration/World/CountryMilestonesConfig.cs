namespace Tolva2.Configuration;

/// <summary>
/// Settings for gifts on the way to a country's conquest, which the game does not have. While this is on, the shop becomes
/// available after 3 matches, whatever its own settings say.
/// </summary>
[UnusedSettings(
    nameof(UseSingleGift),
    nameof(Chances),
    nameof(SpriteIndexes),
    Reason = "the game has no such gifts"
)]
public sealed class CountryMilestonesConfig : OptionalFeatureConfig
{
    public bool UseSingleGift = false;
    public int[] Chances = [50, 0, 30, 0, 20, 0, 45, 4, 25, 10, 15, 1];
    public int[] SpriteIndexes = [1, 1, 2, 0, 3, 0, 1, 1, 2, 0, 3, 0];
}
