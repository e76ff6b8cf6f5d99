using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Small texts in the arena that tell what the wallet has gained or lost.</summary>
static class CurrencyTexts
{
    static readonly Colour GemText = "#8BE8FF";
    static readonly Colour TicketText = "#D9BCFF";

    /// <summary>Only coins, gems and tickets have one.</summary>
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
            ServiceController.TryGet<FlyingTextController>()?.ShowText(text);
    }
}
