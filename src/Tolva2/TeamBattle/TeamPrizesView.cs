using Tolva2.EconomyUi;
using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>The prizes of the event on a white panel. Until they can be collected, a text says who gets them.</summary>
sealed class TeamPrizesView : Element
{
    const float PanelWidth = 940;
    const float PrizeSize = 170;

    readonly Label _hint;

    public TeamPrizesView(UiKit kit)
        : base("Prizes")
    {
        _hint = kit.Text("PrizeOfTheWinners", TextStyles.BodyText with { Size = 42 }, 100, 120);
        _hint.FillsRemainingSpace = true;
        Cards = [.. TeamBattlePrizes.Get().Select(_ => new RewardView(kit, PrizeSize))];
        SetSize(new(PanelWidth, PrizeSize + 56));
        Add(kit.HorizontalPanel(PanelWidth, [.. Cards, _hint]));
    }

    /// <summary>One card for each prize.</summary>
    public IReadOnlyList<RewardView> Cards { get; }

    public void Show()
    {
        _hint.Object.IsActive = !TeamBattleController.IsPrizeDue;
        foreach (var (card, prize) in Cards.Zip(TeamBattlePrizes.Get()))
        {
            card.Show(prize);
            card.SetState(RewardState.Closed, closedColour: Palette.Gold);
        }
    }
}
