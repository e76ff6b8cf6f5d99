using Tolva2.Economy;
using Tolva2.Presentation;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>One prize of the match on a white card.</summary>
public sealed class GameplayMilestonesPrizeCardView : Element
{
    public static readonly Vector2 CardSize = new(250, 296);

    const float IconSize = 150;
    const float FlyerSize = 90;
    const int MostFlyers = 8;
    const float CountSeconds = 0.5f;

    static readonly TextStyle AmountStyle = Kit.Reading with
    {
        Weight = TextWeight.Heavy,
        Size = 52,
        SmallestSize = 30,
    };

    Label _amount = null!;

    public Image Icon { get; private set; } = null!;

    public CurrencyAmount Amount { get; private set; }

    /// <summary>What has to be claimed for it; nothing for what is paid already.</summary>
    public GameplayMilestonesPrize? Prize { get; private set; }

    public static GameplayMilestonesPrizeCardView Make(
        Kit kit,
        CurrencyAmount amount,
        GameplayMilestonesPrize? prize = null,
        Picture? picture = null
    )
    {
        var card = New<GameplayMilestonesPrizeCardView>($"Prize {amount.Currency}");
        card.SetSize(CardSize);
        (card.Amount, card.Prize) = (amount, prize);
        var face = New<Image>("Face");
        face.Picture = Surface.Panel(Colour.White, 42);
        card.Add(face);
        face.Stretch();
        card.Add(
            card.Icon = kit.Icon(picture ?? Kit.IconOf(amount.Currency), IconSize)
                .On(Placing.Middle, y: 38)
        );
        card.Add(card._amount = kit.Plain("", AmountStyle, CardSize.X - 30));
        card._amount.On(Placing.Bottom, y: 56);
        card.Show(amount.Quantity);
        return card;
    }

    /// <summary>Counts up to the multiplied amount.</summary>
    public async Task Multiply(float multiplier)
    {
        var (from, to) = (Amount.Quantity, Maths.Round(Amount.Quantity * multiplier));
        Amount = Amount with { Quantity = to };
        _ = this.Punch(0.2f, CountSeconds).On(Pace.Unscaled);
        await Tweens
            .Number(from, to, CountSeconds, value => Show(Maths.Round(value)))
            .WithTarget(this)
            .On(Pace.Unscaled);
        Feedback.Play("Coin_Counter");
    }

    /// <summary>What is on the card flies to its counter, which already knows the new balance.</summary>
    /// <param name="layer">What the coins fly over.</param>
    public async Task SendTo(Counter counter, Element layer)
    {
        var balance = CurrenciesController.GetCurrency(Amount.Currency);
        counter.Show(balance - Amount.Quantity);
        _ = counter.PopIn(0.2f);
        await layer.Fly(
            Icon.Picture!,
            FlyerSize,
            Icon,
            counter.Icon,
            (int)Math.Clamp(Amount.Quantity, 1, MostFlyers),
            () =>
            {
                counter.Show(balance);
                counter.Bump();
                Feedback.Play("Coin_Counter");
            }
        );
    }

    void Show(long quantity) => _amount.Text = Numbers.Short(quantity);
}
