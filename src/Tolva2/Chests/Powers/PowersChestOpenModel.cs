using Newtonsoft.Json;
using Tolva2.Characters;

namespace Tolva2.Chests;

/// <summary>
/// Contents of a chest with cards for heroes. They are chosen and saved before the chest is shown. The taps on the chest only
/// animate how these contents come together.
/// </summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class PowersChestOpenModel
{
    /// <summary>ID of the <see cref="ChestsController.Prize"/> with these contents.</summary>
    public int PrizeId { get; set; }

    /// <summary>Whether there is no chest, and the popup only reveals a new hero that the player has bought.</summary>
    public bool IsCardReveal { get; init; }

    public bool HasNewCharacter { get; init; }

    /// <summary>Rarity of the chest before the first tap.</summary>
    public CharacterRarityType Rarity { get; init; }

    /// <summary>Number of cards in the chest before the first tap.</summary>
    public int Cards { get; init; } = 25;

    /// <summary>What the player gains for each hero, in the order in which the cards are shown. A new hero comes last.</summary>
    public IReadOnlyList<PowersChestCharacterModel> Characters { get; set; } = [];

    /// <summary>What each tap on the chest adds, in the order of the taps.</summary>
    public IReadOnlyList<PowersChestTapModel> Upgrades { get; init; } = [];

    [JsonIgnore]
    public CharacterRarityType FinalRarity => GetRarityAfterTaps(Upgrades.Count);

    public CharacterRarityType GetRarityAfterTaps(int tapCount) =>
        (CharacterRarityType)
            Math.Min(
                (int)CharacterRarityType.Legendary,
                (int)Rarity
                    + Upgrades
                        .Take(tapCount)
                        .Count(tap => tap.UpgradeType == ChestUpgradeType.UpgradeRarity)
            );

    public int GetCardCountAfterTaps(int tapCount) =>
        Cards + Upgrades.Take(tapCount).Sum(tap => tap.CardCount);
}
