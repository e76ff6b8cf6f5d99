using Tolva2.Economy;

namespace Tolva2.LevelEnd;

/// <summary>A prize on the way to the full arena.</summary>
[StandIn("the prizes on the way")]
public sealed class GameplayMilestonesPrize
{
    public CurrencyAmount CurrencyAmount { get; set; }

    /// <summary>The share of the arena that earns it, from 0 to 1.</summary>
    public float Position { get; set; }

    public bool Reached { get; set; }

    public string PrizeType => $"{CurrencyAmount.Currency}";

    public bool IsCurrency => CurrencyAmount.Currency != Currency.CHEST;
}

/// <summary>The prizes along the way of a match.</summary>
[StandIn("the prizes on the way")]
public sealed class GameplayMilestonesController : IService
{
    readonly List<GameplayMilestonesPrize> _prizes = [];

    public bool IsEnabledAndReachFTA => false;

    public void OnServiceInitialize() { }

    public List<GameplayMilestonesPrize> GetLastGamePrizes() => _prizes;

    public List<GameplayMilestonesPrize> GetPendingPrizes() => _prizes;

    public List<GameplayMilestonesPrize> GetPendingPrizesWithCurrency() => [];

    /// <summary>Hands out a prize that waits.</summary>
    public void RedeemPendingPrize(GameplayMilestonesPrize prize, bool reward, float multiplier) { }
}
