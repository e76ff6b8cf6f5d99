namespace Tolva2.Chests;

/// <summary>Where the cards of a chest lie: in even rows, as large as the window lets them be.</summary>
public sealed class PowersChestLayoutController : FullWidthElement
{
    const float Gap = 30;
    const float MaxScale = 1.35f;
    const float MaxScaleInWideWindow = 2;
    const int MaxColumns = 3;
    const int MaxColumnsInWideWindow = 5;

    /// <summary>Above the cards stands what kind of chest it is, and below them how it goes on.</summary>
    static readonly Insets Margin = new(40, 320, 40, 250);

    readonly List<PowersChestCardView> _cards = [];

    public IReadOnlyList<PowersChestCardView> Cards => _cards;

    /// <summary>Of each card.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Has left its place, to be seen alone.</summary>
    public PowersChestCardView? CardInFront { get; set; }

    int ColumnCount { get; set; } = 1;

    Vector2 Step => (PowersChestCardView.CardSize + new Vector2(Gap)) * Scale;

    /// <summary>Takes the cards of a chest in place of those of the last one; they are not seen yet.</summary>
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

    /// <summary>The place of a card, from the middle. The last row stands in the middle even where it is shorter.</summary>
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
        var isWide = Width >= 2 * Camera.CanvasSize.X;
        // Three or four cards stand two by two, as a hand would lay them.
        var most =
            isWide ? MaxColumnsInWideWindow
            : count is 3 or 4 ? 2
            : MaxColumns;
        var rows = (count + most - 1) / most;
        ColumnCount = (count + rows - 1) / rows;
        Scale = 1;
        var room = Size - new Vector2(Margin.Left + Margin.Right, Margin.Top + Margin.Bottom);
        var needed = Step * new Vector2(ColumnCount, rows);
        Scale = Math.Min(
            isWide ? MaxScaleInWideWindow : MaxScale,
            Math.Min(room.X / needed.X, room.Y / needed.Y)
        );
        for (var i = 0; i < count; i++)
            if (_cards[i] != CardInFront)
            {
                // Otherwise it would fly on to where its place was.
                Tweens.Kill(_cards[i], complete: true);
                _cards[i].SetPositionAndScale(GetLayoutItem(i), Scale);
            }
    }
}
