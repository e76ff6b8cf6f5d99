using Tolva2.EconomyUi;

namespace Tolva2.Ladder;

/// <summary>What a step costs, and what it gives.</summary>
public sealed record RewardLadderStep(int Index, CurrencyAmount Cost, IReadOnlyList<Reward> Prizes)
{
    /// <summary>It takes a short break, or a ticket.</summary>
    public bool IsPaidByWaitingOrTicket => Cost.Currency is Currency.RV or Currency.IAP;
}
