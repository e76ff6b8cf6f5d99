using Tolva2.Characters;

namespace Tolva2.SeasonPass;

/// <summary>Cards for a character of this rarity.</summary>
public readonly record struct CardAmount(CharacterRarityType Rarity, int Quantity);

/// <summary>What a milestone brings: an amount, or cards for a character whom chance chooses.</summary>
public readonly record struct SeasonPassMilestoneReward(
    CurrencyAmount CurrencyReward,
    CardAmount CardReward = default
)
{
    public bool IsCardReward => CardReward.Quantity > 0;
}
