using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Shows small texts in the arena when the player gains or spends coins, gems or tickets.</summary>
static class FlyingCurrencyText
{
    static readonly Colour GemText = "#8BE8FF";
    static readonly Colour TicketText = "#D9BCFF";

    /// <summary>Shows a small text for a gain or loss of coins, gems or tickets. Ignores other currencies.</summary>
    public static void Show(CurrencyAmount change)
    {
        FlyingTextData? text = change.Currency switch
        {
            Currency.CO => new(GameplayFlyingTextType.SubtleCoins, change.Quantity, Palette.Gold),
            Currency.GE => new(GameplayFlyingTextType.SubtleGems, change.Quantity, GemText),
            Currency.SK => new(GameplayFlyingTextType.SubtleSkipIts, change.Quantity, TicketText),
            _ => null,
        };
        if (text is not null)
            ServiceController.Get<FlyingTextController>().ShowText(text);
    }
}
