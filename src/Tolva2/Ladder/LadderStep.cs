using Tolva2.Economy;

namespace Tolva2.Ladder;

/// <summary>What a step costs, and what it gives.</summary>
public sealed record LadderStep(int Index, CurrencyAmount Cost, IReadOnlyList<Reward> Prizes);
