namespace Tolva2.Chests;

/// <summary>
/// An element that arranges the cards from a chest in rows, as large as the window allows. A row has three cards, or two if there
/// are three or four cards in all.
/// </summary>
public sealed class PowersChestLayoutController() : FullWidthElement("Cards")
{
    const float Gap = 30;
    const float MaxScale = 1.5f;

    /// <summary>Space around the cards. The name of the chest stands above them, and a hint for the player below.</summary>
    static readonly Insets Margin = new(40, 320, 40, 250);

    readonly List<PowersChestCardView> _cards = [];

    /// <summary>Scale of each card, so that all cards fit into the window.</summary>
    float _scale = 1;

    public IReadOnlyList<PowersChestCardView> Cards => _cards;

    /// <summary>Card of a new hero that was moved to the middle of the screen, or null. It is left out of the layout.</summary>
    public PowersChestCardView? CardInFront { get; set; }

    int ColumnCount => _cards.Count is 3 or 4 ? 2 : Math.Min(_cards.Count, 3);

    int RowCount => (_cards.Count + ColumnCount - 1) / ColumnCount;

    /// <summary>Replaces all cards with those of another chest. They stay hidden until an animation shows them.</summary>
    public void Initialize(IEnumerable<PowersChestCardView> cards)
    {
        Object.DestroyChildren();
        _cards.Clear();
        CardInFront = null;
        foreach (var card in cards)
        {
            card.Object.IsActive = false;
            _cards.Add(card);
            Add(card);
        }
        ArrangeCards();
    }

    /// <summary>
    /// Returns the place of a card, relative to the middle of the element, and its scale. A shorter last row is centred.
    /// </summary>
    public (Vector2 Position, float Scale) GetLayoutItem(PowersChestCardView card)
    {
        var (row, column) = Math.DivRem(_cards.IndexOf(card), ColumnCount);
        var cardsInRow = Math.Min(ColumnCount, _cards.Count - row * ColumnCount);
        var place = new Vector2(column - (cardsInRow - 1) / 2f, (RowCount - 1) / 2f - row);
        var middle = new Vector2(0, (Margin.Bottom - Margin.Top) / 2);
        return (middle + place * SlotSize * _scale, _scale);
    }

    static Vector2 SlotSize => PowersChestCardView.CardSize + new Vector2(Gap);

    protected override void OnResized() => ArrangeCards();

    void ArrangeCards()
    {
        if (_cards.Count == 0)
            return;
        var available = Size - new Vector2(Margin.Left + Margin.Right, Margin.Top + Margin.Bottom);
        var scales = available / (new Vector2(ColumnCount, RowCount) * SlotSize);
        _scale = Math.Min(MaxScale, Math.Min(scales.X, scales.Y));
        foreach (var card in _cards)
            if (card != CardInFront)
            {
                // Without this, a card that is still flying would end at its old position.
                Tweens.Kill(card, complete: true);
                var (position, scale) = GetLayoutItem(card);
                card.SetPositionAndScale(position, scale);
            }
    }
}
