using Tolva2.ArenaItems;
using Tolva2.Economy;

namespace Tolva2.Stage;

/// <summary>Takes the first second chances that are offered, and pays for them.</summary>
static class Comebacks
{
    /// <summary>Meanwhile others may win the land of the dead.</summary>
    const float LongestThought = 4;

    const int Purse = 10_000;

    static int _left;

    public static void Allow(int count)
    {
        _left = count;
        EventBus.RevivePopupOpened += _ =>
        {
            if (_left-- > 0)
                DelayedCall.After(
                    Dice.Effects.Between(0, LongestThought),
                    Accept,
                    TimeSource.Unscaled
                );
        };
    }

    static void Accept()
    {
        CurrenciesController.SetCurrency(Currency.SK, Purse);
        CurrenciesController.SetCurrency(Currency.GE, Purse);
        ServiceController.Get<RevivePopupController>().TryToRevive();
    }
}
