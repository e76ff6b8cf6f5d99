using Tolva2.ArenaItems;
using Tolva2.Economy;

namespace Tolva2.Stage;

/// <summary>Accepts the first offers to revive, and gives the player the gems and tickets to pay for them.</summary>
static class AutoRevive
{
    /// <summary>Longest delay before the player revives. The match goes on meanwhile, so that land can change hands.</summary>
    const float MaxDecisionSeconds = 4;

    const int GrantedCurrency = 10_000;

    static int _revivesLeft;

    public static void AcceptFirstRevives(int count)
    {
        _revivesLeft = count;
        EventBus.RevivePopupOpened += _ =>
        {
            if (_revivesLeft-- > 0)
                DelayedCall.After(
                    Dice.Effects.Between(0, MaxDecisionSeconds),
                    BuyRevive,
                    TimeSource.Unscaled
                );
        };
    }

    static void BuyRevive()
    {
        CurrenciesController.SetCurrency(Currency.SK, GrantedCurrency);
        CurrenciesController.SetCurrency(Currency.GE, GrantedCurrency);
        ServiceController.Get<RevivePopupController>().TryToRevive();
    }
}
