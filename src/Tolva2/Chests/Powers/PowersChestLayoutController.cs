using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>
/// An element that arranges the cards from a chest, as large as the window allows. The best card is much larger. It is beside the
/// others in a wide window, and below them in a tall one.
/// </summary>
public sealed class PowersChestLayoutController() : FullWidthElement("Cards")
{
    const float Gap = 30;
    const float MaxScale = 1.9f;
    const float MaxScaleInWideWindow = 2.8f;

    /// <summary>How much larger the best card is at least than the others.</summary>
    const float MinGrowthOfBest = 1.6f;

    /// <summary>Space around the cards. The name of the chest stands above them, and a hint for the player below.</summary>
    static readonly Insets NarrowMargin = new(40, 320, 40, 250);
    static readonly Insets WideMargin = new(60, 300, 60, 220);

    static readonly Vector2 SlotSize = PowersChestCardView.CardSize + new Vector2(Gap);

    readonly List<PowersChestCardView> _cards = [];
    (Vector2 Position, float Scale)[] _slots = [];

    public IReadOnlyList<PowersChestCardView> Cards => _cards;

    /// <summary>
    /// Card of a new hero or, if there is none, of the rarest hero. If several are equally rare, cards are better than coins or gems.
    /// </summary>
    public PowersChestCardView? BestCard { get; private set; }

    /// <summary>Card of a new hero that was moved to the middle of the screen, or null. It is left out of the layout.</summary>
    public PowersChestCardView? CardInFront { get; set; }

    bool IsWide => SplitView.FitsSideBySide(Width);

    Insets Margin => IsWide ? WideMargin : NarrowMargin;

    Vector2 AvailableSize =>
        Size - new Vector2(Margin.Left + Margin.Right, Margin.Top + Margin.Bottom);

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
        BestCard = _cards.MaxBy(card =>
            (card.Data.IsNew, card.Data.Character.Rarity, !card.Data.IsCurrency, card.Data.NewCards)
        );
        ArrangeCards();
    }

    /// <summary>Returns the place of a card, relative to the middle of the element, and its scale.</summary>
    public (Vector2 Position, float Scale) GetLayoutItem(PowersChestCardView card) =>
        _slots[_cards.IndexOf(card)];

    protected override void OnResized() => ArrangeCards();

    void ArrangeCards()
    {
        if (BestCard is null)
            return;
        _slots = MakeSlots();
        for (var i = 0; i < _cards.Count; i++)
            if (_cards[i] != CardInFront)
            {
                // Without this, a card that is still flying would end at its old position.
                Tweens.Kill(_cards[i], complete: true);
                _cards[i].SetPositionAndScale(_slots[i].Position, _slots[i].Scale);
            }
    }

    /// <summary>Places the best card beside or below the grid of the others. Both are centred together.</summary>
    (Vector2 Position, float Scale)[] MakeSlots()
    {
        var otherCount = _cards.Count - 1;
        var (columns, scale) = FindLargestGrid(otherCount);
        var rows = CountRows(otherCount, columns);
        var gridSize = new Vector2(columns, rows) * SlotSize * scale;
        var direction = IsWide ? Vector2.UnitX : -Vector2.UnitY;
        var bestScale = Math.Min(
            IsWide ? MaxScaleInWideWindow : MaxScale,
            GetScaleToFit(Vector2.One, AvailableSize - gridSize * Vector2.Abs(direction))
        );
        var middle = new Vector2(0, (Margin.Bottom - Margin.Top) / 2);
        var gridMiddle = middle - direction * SlotSize * bestScale / 2;
        var slots = new (Vector2 Position, float Scale)[_cards.Count];
        var indexInGrid = 0;
        for (var i = 0; i < slots.Length; i++)
            slots[i] =
                _cards[i] == BestCard
                    ? (middle + direction * gridSize / 2, bestScale)
                    : (gridMiddle + GetPlaceInGrid(indexInGrid++) * SlotSize * scale, scale);
        return slots;

        // Returns a place relative to the middle of the grid, in slots. A shorter last row is centred.
        Vector2 GetPlaceInGrid(int index)
        {
            var (row, column) = Math.DivRem(index, columns);
            var cardsInRow = Math.Min(columns, otherCount - row * columns);
            return new(column - (cardsInRow - 1) / 2f, (rows - 1) / 2f - row);
        }
    }

    /// <summary>Returns the number of columns with which the cards become largest, and their scale.</summary>
    (int Columns, float Scale) FindLargestGrid(int cardCount) =>
        Enumerable
            .Range(1, cardCount)
            .Select(columns => (Columns: columns, Scale: GetScaleBesideBest(cardCount, columns)))
            .DefaultIfEmpty((Columns: 1, Scale: 0))
            .MaxBy(grid => grid.Scale);

    /// <summary>Returns the scale of cards in a grid that leaves enough space for the best card.</summary>
    float GetScaleBesideBest(int cardCount, int columns)
    {
        var rows = CountRows(cardCount, columns);
        return GetScaleToFit(
            IsWide
                ? new(columns + MinGrowthOfBest, Math.Max(rows, MinGrowthOfBest))
                : new(Math.Max(columns, MinGrowthOfBest), rows + MinGrowthOfBest),
            AvailableSize
        );
    }

    /// <summary>Returns the largest scale with which this many slots fit into an area.</summary>
    static float GetScaleToFit(Vector2 slotCounts, Vector2 area)
    {
        var scales = area / (slotCounts * SlotSize);
        return Math.Min(scales.X, scales.Y);
    }

    static int CountRows(int cardCount, int columns) => (cardCount + columns - 1) / columns;
}
