using Tolva2.Characters;

namespace Tolva2.SeasonPass;

/// <summary>A number of cards for one character of this rarity.</summary>
public readonly record struct CardAmount(CharacterRarityType Rarity, int Quantity);

/// <summary>Reward of a milestone: either an amount of a currency, or cards for a random character.</summary>
public readonly record struct SeasonPassMilestoneReward(
    CurrencyAmount CurrencyReward,
    CardAmount CardReward = default
)
{
    public bool IsCardReward => CardReward.Quantity > 0;
}
