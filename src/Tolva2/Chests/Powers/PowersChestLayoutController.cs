using Tolva2.Ui;

namespace Tolva2.Chests;

/// <summary>An element that arranges the cards from a chest in rows, as large as the window allows.</summary>
public sealed class PowersChestLayoutController() : FullWidthElement("Cards")
{
    const float Gap = 30;
    const float MaxScale = 1.9f;
    const float MaxScaleInWideWindow = 2.5f;
    const int MaxColumns = 3;
    const int MaxColumnsInWideWindow = 5;

    /// <summary>Space around the cards. The name of the chest stands above them, and a hint for the player below.</summary>
    static readonly Insets NarrowMargin = new(40, 320, 40, 250);
    static readonly Insets WideMargin = new(60, 270, 60, 200);

    readonly List<PowersChestCardView> _cards = [];

    public IReadOnlyList<PowersChestCardView> Cards => _cards;

    /// <summary>Scale of each card, so that all cards fit into the window.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Card of a new hero that was moved to the middle of the screen, or null. It is left out of the layout.</summary>
    public PowersChestCardView? CardInFront { get; set; }

    int ColumnCount { get; set; } = 1;

    bool IsWide => SplitView.FitsSideBySide(Width);

    Insets Margin => IsWide ? WideMargin : NarrowMargin;

    Vector2 Step => (PowersChestCardView.CardSize + new Vector2(Gap)) * Scale;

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

    /// <summary>Returns the position of a card, relative to the middle of the element. A shorter last row is centred.</summary>
    public Vector2 GetLayoutItem(int index)
    {
        var (row, column) = Math.DivRem(index, ColumnCount);
        var inRow = Math.Min(ColumnCount, _cards.Count - row * ColumnCount);
        var rows = (_cards.Count + ColumnCount - 1) / ColumnCount;
        return new Vector2(column - (inRow - 1) / 2f, (rows - 1) / 2f - row) * Step
            - new Vector2(0, (Margin.Top - Margin.Bottom) / 2);
    }

    protected override void OnResized() => ArrangeCards();

    void ArrangeCards()
    {
        if (_cards is not { Count: > 0 and var count })
            return;
        // Three or four cards become larger with two columns than with three.
        var maxColumns =
            IsWide ? MaxColumnsInWideWindow
            : count is 3 or 4 ? 2
            : MaxColumns;
        var rows = (count + maxColumns - 1) / maxColumns;
        ColumnCount = (count + rows - 1) / rows;
        Scale = 1;
        var availableSize =
            Size - new Vector2(Margin.Left + Margin.Right, Margin.Top + Margin.Bottom);
        var neededSize = Step * new Vector2(ColumnCount, rows);
        Scale = Math.Min(
            IsWide ? MaxScaleInWideWindow : MaxScale,
            Math.Min(availableSize.X / neededSize.X, availableSize.Y / neededSize.Y)
        );
        for (var i = 0; i < count; i++)
            if (_cards[i] != CardInFront)
            {
                // Without this, a card that is still flying would end at its old position.
                Tweens.Kill(_cards[i], complete: true);
                _cards[i].SetPositionAndScale(GetLayoutItem(i), Scale);
            }
    }
}
