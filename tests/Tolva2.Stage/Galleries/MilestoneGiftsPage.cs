using Tolva2.LevelEnd;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Page with two gifts whose content is random, and the offer to take a prize twice.</summary>
static class MilestoneGiftsPage
{
    static readonly MilestonesGiftModel Gift = new(
        new(new(Currency.CO, 120), Chance: 50),
        new(new(Currency.GE, 3), Chance: 30),
        new(new(Currency.SK, 1), Chance: 20)
    );

    public static Element Build(UiKit kit)
    {
        foreach (var (prize, _) in Gift.Prizes)
            TextSprites.Add($"{prize.Currency}", UiKit.GetCurrencyIcon(prize));
        MilestonePrizeBubbleView[] bubbles =
        [
            new MilestonePrizeBubbleView(kit, Gift, slot: 0),
            new MilestonePrizeBubbleView(kit, Gift, slot: 1),
        ];
        var twice = new DoublePrizeButtonView(kit);
        twice.Click += twice.Hide;
        return kit.Column(
            kit.TitleBand("Gifts", Palette.Green, Palette.Gold),
            kit.Row([.. bubbles]),
            kit.Row(
                kit.Button("CLAIM", Palette.Amber, Claim, 300),
                kit.Button(
                    "AGAIN",
                    Palette.PlayerBlue,
                    () => ForEachBubble(bubble => bubble.ResetToDefault()),
                    300
                ),
                kit.Button(
                    "KEPT",
                    Palette.Green,
                    () => ForEachBubble(bubble => bubble.SetClaimed()),
                    270
                )
            ),
            twice
        );

        void Claim()
        {
            if (bubbles.FirstOrDefault(bubble => !bubble.IsClaimed) is { } next)
                next.PlayClaim(twice.Show);
        }

        void ForEachBubble(Action<MilestonePrizeBubbleView> change)
        {
            foreach (var bubble in bubbles)
                change(bubble);
        }
    }
}
