using Tolva2.EconomyUi;

namespace Tolva2.Ladder;

/// <summary>A step of the reward ladder, with its price and its rewards.</summary>
public sealed record RewardLadderStep(int Index, CurrencyAmount Cost, IReadOnlyList<Reward> Prizes)
{
    public bool IsPaidByWaitingOrTicket => Cost.Currency is Currency.RV or Currency.IAP;
}
