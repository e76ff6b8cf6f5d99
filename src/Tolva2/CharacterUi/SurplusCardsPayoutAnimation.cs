using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Animation that shows what the player gets for cards of a hero that has reached its highest level.</summary>
static class SurplusCardsPayoutAnimation
{
    const float RiseDistance = 150;
    const float Seconds = 1.6f;
    const float NumberSize = 68;

    /// <summary>Shows the payout as a rising number, and as icons that fly to the header.</summary>
    /// <param name="payout">What the player has got. It was added to their balance before.</param>
    /// <param name="source">Element from which the payout rises.</param>
    public static void Show(CurrencyAmount payout, Element source)
    {
        var number = new UiKit().CurrencyLabel(NumberSize, payout);
        number.Label.Style = TextStyles.GoldHeadline with { Size = NumberSize };
        number.Label.Text = $"+{number.Label.Text}";
        number.IgnoresLayout = true;
        number.Order = 1;
        source.ParentElement!.Add(number);
        number.Position = source.Position;
        number.FloatAwayAndDestroy(new(0, RiseDistance), Seconds);
        ServiceController.Get<HeaderView>().AnimateGain(payout, source.Position);
    }
}
