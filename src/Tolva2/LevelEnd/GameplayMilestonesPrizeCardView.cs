using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>One prize of the match on a card.</summary>
public sealed class GameplayMilestonesPrizeCardView : Element
{
    const float MultiplySeconds = 0.5f;

    readonly Kit _kit = new();

    public CurrencyAmount Amount { get; private set; }

    /// <summary>What has to be claimed for it; nothing for what is paid already.</summary>
    public GameplayMilestonesPrize? Prize { get; private set; }

    public static GameplayMilestonesPrizeCardView Make(
        CurrencyAmount amount,
        GameplayMilestonesPrize? prize
    )
    {
        var card = New<GameplayMilestonesPrizeCardView>($"Prize {amount.Currency}");
        card.Prize = prize;
        card.Show(amount);
        return card;
    }

    public async Task Multiply(float multiplier)
    {
        Show(Amount with { Quantity = Maths.Round(Amount.Quantity * multiplier) });
        Feedback.Play("Coin_Counter");
        await this.Punch(0.25f, MultiplySeconds).On(Pace.Unscaled);
    }

    /// <summary>What was paid for this card flies into the header.</summary>
    public void ShowGain() =>
        ServiceController.TryGet<HeaderView>()?.ShowGain(Amount, Object.Position);

    void Show(CurrencyAmount amount)
    {
        Amount = amount;
        Object.DestroyChildren();
        var face = _kit.Prize(amount);
        SetSize(face.Size);
        Add(face);
    }
}
