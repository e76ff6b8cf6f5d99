using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>What a complete character gets for the cards that it has left is seen to come from there.</summary>
static class SurplusCardsPayoutAnimation
{
    const float RiseDistance = 150;
    const float Seconds = 1.6f;
    const float NumberSize = 68;

    /// <param name="payout">Is in the wallet already.</param>
    /// <param name="source">Where the cards were.</param>
    public static void Show(CurrencyAmount payout, Element source)
    {
        var number = new UiKit().CurrencyLabel(NumberSize, payout);
        number.Label.Style = TextStyles.Headline with { Size = NumberSize, Colour = Palette.Gold };
        number.Label.Text = $"+{number.Label.Text}";
        (number.IgnoresLayout, number.Order) = (true, 1);
        source.ParentElement!.Add(number);
        number.Position = source.Position;
        number.FloatAwayAndDestroy(new(0, RiseDistance), Seconds);
        ServiceController.TryGet<HeaderView>()?.AnimateGain(payout, source.Position);
    }
}
