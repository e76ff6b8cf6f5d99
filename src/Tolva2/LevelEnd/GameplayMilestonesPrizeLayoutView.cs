using Tolva2.ArenaItems;
using Tolva2.Audio;
using Tolva2.Ui;

namespace Tolva2.LevelEnd;

/// <summary>The prizes of a match as a row of cards. Inactive while there are no cards.</summary>
public sealed class GameplayMilestonesPrizeLayoutView(string? name = null) : Element(name)
{
    const float Gap = 34;
    const float Seconds = 0.4f;
    const float HideSeconds = 0.18f;

    readonly List<GameplayMilestonesPrizeCardView> _cards = [];

    public IReadOnlyList<GameplayMilestonesPrizeCardView> Cards => _cards;

    public void Reset()
    {
        foreach (var card in _cards)
            card.Object.Destroy();
        _cards.Clear();
        Object.IsActive = false;
    }

    /// <summary>Adds the card of a prize. Without a prize to pay out, the player must already have the amount.</summary>
    /// <param name="source">The element from which the card flies to its place in the row, or null if it appears there.</param>
    public GameplayMilestonesPrizeCardView CreateCard(
        Element? source,
        CurrencyAmount amount,
        GameplayMilestonesPrize? prize = null
    )
    {
        Object.IsActive = true;
        var card = new GameplayMilestonesPrizeCardView(amount, prize);
        Add(card);
        card.Object.LocalScale = Vector3.Zero;
        _cards.Add(card);
        if (source is null)
            card.AnchoredPosition = GetPlace(_cards.Count - 1);
        else
            card.Object.Position = source.Object.Position;
        Feedback.Play("GM_Tick");
        ArrangeCards(Seconds);
        return card;
    }

    /// <summary>
    /// Removes the cards of prizes that the player already has, and makes these prizes fly to the balances at the top. The prizes
    /// that can be multiplied stay.
    /// </summary>
    public void FlyGrantedPrizesToHeader()
    {
        foreach (var card in _cards.FindAll(card => card.Prize is null))
        {
            card.FlyToHeader();
            card.ShrinkAndHide(HideSeconds).OnComplete(card.Object.Destroy);
            _cards.Remove(card);
        }
        // The other cards wait until there is space for them.
        ArrangeCards(Seconds, delay: HideSeconds);
    }

    /// <summary>Multiplies all prizes that are amounts of a currency. Chests stay as they are.</summary>
    /// <param name="startPosition">Position of the chosen multiplier, which flies from there to the cards.</param>
    public async Task MultiplyCards(float multiplier, Vector3 startPosition) =>
        await Task.WhenAll(
            _cards
                .Where(card => card.Prize is { IsCurrency: true })
                .Select(card => Multiply(card, multiplier, startPosition))
        );

    async Task Multiply(
        GameplayMilestonesPrizeCardView card,
        float multiplier,
        Vector3 startPosition
    )
    {
        await GameplayMilestonesMultiplierCursorView.FlyToPrize(
            multiplier,
            startPosition,
            card,
            this
        );
        await card.Multiply(multiplier);
    }

    /// <summary>Distance between the middles of two cards, before they are scaled.</summary>
    float Step => _cards[0].Width + Gap;

    /// <summary>Scale at which the cards fit into the height of this element, and into one row.</summary>
    float CardScale => Math.Min(Height / _cards[0].Height, Width / (_cards.Count * Step));

    Vector2 GetPlace(int index) => new((index - (_cards.Count - 1) / 2f) * Step * CardScale, 0);

    /// <summary>Moves all cards into one row.</summary>
    void ArrangeCards(float seconds, float delay = 0)
    {
        for (var i = 0; i < _cards.Count; i++)
        {
            Tweens.Kill(_cards[i]);
            _cards[i].GlideTo(GetPlace(i), seconds).Ease(Ease.OutBack).Delay(delay);
            _cards[i].GrowTo(CardScale, seconds, Ease.OutBack).Delay(delay);
        }
    }
}
