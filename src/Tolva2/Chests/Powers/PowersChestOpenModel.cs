using Newtonsoft.Json;
using Tolva2.Characters;

namespace Tolva2.Chests;

/// <summary>
/// A chest with cards of characters. All that it holds is decided and stored before it is shown; its taps only tell the story.
/// </summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class PowersChestOpenModel
{
    /// <summary>Among the chests that wait, the one that holds this.</summary>
    public int PrizeId { get; set; }

    /// <summary>There is no chest to open, only the card of a new character to see.</summary>
    public bool IsCardReveal { get; init; }

    public bool HasNewCharacter { get; init; }

    /// <summary>Before the first tap.</summary>
    public CharacterRarityType Rarity { get; init; }

    /// <summary>Before the first tap.</summary>
    public int Cards { get; init; } = 25;

    /// <summary>In the order in which they are shown; a new character comes last.</summary>
    public IReadOnlyList<PowersChestCharacterModel> Characters { get; set; } = [];

    /// <summary>What each tap brings.</summary>
    public IReadOnlyList<PowersChestTapModel> Upgrades { get; init; } = [];

    [JsonIgnore]
    public CharacterRarityType FinalRarity => GetRarityAfterTaps(Upgrades.Count);

    /// <summary>What the chest has become after so many taps.</summary>
    public CharacterRarityType GetRarityAfterTaps(int tapCount) =>
        (CharacterRarityType)
            Math.Min(
                (int)CharacterRarityType.Legendary,
                (int)Rarity
                    + Upgrades
                        .Take(tapCount)
                        .Count(tap => tap.UpgradeType == ChestUpgradeType.UpgradeRarity)
            );

    /// <summary>How many cards are in it after so many taps.</summary>
    public int GetCardCountAfterTaps(int tapCount) =>
        Cards + Upgrades.Take(tapCount).Sum(tap => tap.CardCount);
}
