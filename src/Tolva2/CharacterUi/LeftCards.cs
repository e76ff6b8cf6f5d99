using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>What a complete character gets for the cards that it has left is seen to come from there.</summary>
static class LeftCards
{
    const float Rise = 150;
    const float Seconds = 1.6f;
    const float NumberSize = 68;

    /// <param name="paid">Is in the wallet already.</param>
    /// <param name="place">Where the cards were.</param>
    public static void Show(CurrencyAmount paid, Element place)
    {
        var number = new Kit().CurrencyLabel(NumberSize, paid);
        number.Label.Style = TextStyles.Headline with { Size = NumberSize, Colour = Palette.Gold };
        number.Label.Text = $"+{number.Label.Text}";
        (number.IgnoresLayout, number.Order) = (true, 1);
        place.ParentElement!.Add(number);
        number.Position = place.Position;
        number.FloatAwayAndDestroy(new(0, Rise), Seconds);
        ServiceController.TryGet<HeaderView>()?.ShowGain(paid, place.Position);
    }
}
