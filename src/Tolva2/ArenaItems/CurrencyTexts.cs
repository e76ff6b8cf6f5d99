using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>Small texts in the arena that tell what the wallet has gained or lost.</summary>
static class CurrencyTexts
{
    static readonly Colour GemText = "#8BE8FF";

    /// <summary>Only coins and gems have one.</summary>
    public static void Show(CurrencyAmount change)
    {
        FlyingTextData? text = change.Currency switch
        {
            Currency.CO => new(GameplayFlyingTextType.SubtleCoins, change.Quantity, Palette.Gold),
            Currency.GE => new(GameplayFlyingTextType.SubtleGems, change.Quantity, GemText),
            _ => null,
        };
        if (text is not null)
            ServiceController.TryGet<FlyingTextController>()?.ShowText(text);
    }
}
