using Tolva2.ArenaItems;
using Tolva2.Economy;

namespace Tolva2.Stage;

/// <summary>Takes the first second chances that are offered, and pays for them.</summary>
static class AutoRevive
{
    /// <summary>Meanwhile others may win the land of the dead.</summary>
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
