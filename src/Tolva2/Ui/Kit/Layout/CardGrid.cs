namespace Tolva2.Ui;

/// <summary>
/// A scrollable grid of cards with as many columns as the window has room for. The cards can be in groups with headers. In a wide
/// window, cards are larger, and a group that fits into one row is centred. Elements exist only for the rows in view, and are
/// reused.
/// </summary>
public sealed class CardGrid : FullWidthElement
{
    internal const float Gap = 24;

    /// <summary>Largest scale of the cards. They are enlarged only in a wide window.</summary>
    const float MaxCardScale = 1.35f;

    /// <summary>How far above the first cards the list begins, so that it does not cut off tall hats.</summary>
    const float TopPadding = 48;

    /// <summary>A row of the list: the header of a group if Count is 0, or else Count cards that begin with card First.</summary>
    readonly record struct GridRow(int Group, int First, int Count)
    {
        public bool IsHeader => Count == 0;
    }

    readonly List<int> _groups = [];
    readonly List<GridRow> _gridRows = [];
    readonly HashSet<int> _seen = [];
    readonly Func<Element> _makeCard;
    readonly Action<Element, int> _fillCard;
    readonly Vector2 _cardSize;
    readonly Insets _margin;
    RowKind? _rows;
    RowKind? _headers;
    float _headerHeight;

    internal CardGrid(
        Insets margin,
        Vector2 cardSize,
        Func<Element> makeCard,
        Action<Element, int> fillCard
    )
    {
        _margin = margin;
        _cardSize = cardSize;
        _makeCard = makeCard;
        _fillCard = fillCard;
        Add(List = new RecyclingList("Cards") { Spacing = Gap });
        List.Add(new ScrollBar(List));
        OnResized();
    }

    public RecyclingList List { get; }

    public int Columns { get; private set; }

    /// <summary>Width of a full row of cards in canvas units.</summary>
    public float RowWidth { get; private set; }

    /// <summary>
    /// Highest number of columns. If the window has room for more, the columns are centred. Call <see cref="Show"/> after a change.
    /// </summary>
    public int MaxColumns { get; set; } = int.MaxValue;

    /// <summary>Whether cards pop in when they come into view for the first time after a call of <see cref="Show"/>.</summary>
    public bool PopsInCardsWhenFirstSeen { get; set; }

    /// <summary>Whether the grid is only as wide as its parent, instead of as wide as the window.</summary>
    public bool StaysInsideParent
    {
        get;
        set
        {
            field = value;
            FillParent();
        }
    }

    /// <summary>Adds a header above each group. <paramref name="fillHeader"/> gets the index of the group.</summary>
    public CardGrid WithHeaders<T>(
        float headerHeight,
        Func<T> makeHeader,
        Action<T, int> fillHeader
    )
        where T : Element
    {
        _headerHeight = headerHeight;
        _headers = RowKind.Create(makeHeader, (header, rowIndex) =>
            fillHeader(header, _gridRows[rowIndex].Group)
        );
        return this;
    }

    /// <summary>Shows this many cards in each group. Indices continue from group to group. The scroll position stays.</summary>
    public void Show(params ReadOnlySpan<int> cardsPerGroup)
    {
        _groups.Clear();
        _groups.AddRange(cardsPerGroup);
        _seen.Clear();
        OnResized();
    }

    /// <summary>Updates the cards. Call this method after the data that they show has changed.</summary>
    public void RefreshCards() => List.RefreshRows();

    /// <summary>Returns the card with this index, or null if it is out of view.</summary>
    public Element? CardAt(int index) =>
        GetRowIndex(index) is var rowIndex and >= 0 && List.GetVisibleRow(rowIndex) is CardRow row
            ? row.CardAt(index - _gridRows[rowIndex].First)
            : null;

    /// <summary>Scrolls until the row of a card is in the middle of the view, or as close to the middle as possible.</summary>
    public Tween ScrollTo(int cardIndex, float seconds = 0) =>
        List.ScrollToRow(GetRowIndex(cardIndex), seconds: seconds);

    /// <summary>Makes the cards in view pop in, one after another in each row.</summary>
    public void PopInCards()
    {
        for (var i = 0; i < _gridRows.Count; i++)
            (List.GetVisibleRow(i) as CardRow)?.PopInCards();
    }

    protected override void OnExtraWidthChanged(float extraPerSide)
    {
        if (!StaysInsideParent)
            base.OnExtraWidthChanged(extraPerSide);
    }

    protected override void OnResized()
    {
        var middleCard = GetMiddleCardIndex();
        var availableWidth = Width - _margin.Left - _margin.Right;
        var availableColumns =
            (availableWidth / ResponsiveGrid.MinScale + Gap) / (_cardSize.X + Gap);
        var columns = Math.Clamp((int)availableColumns, 1, MaxColumns);
        var cardsWidth = columns * (_cardSize.X + Gap) - Gap;
        var scale = Math.Clamp(
            availableWidth / cardsWidth,
            ResponsiveGrid.MinScale,
            GetWideWindowScale(MaxCardScale)
        );
        RowWidth = cardsWidth * scale;
        var height =
            Height - _margin.Top - _margin.Bottom + TopPadding + ResponsiveGrid.ShadowPadding;
        var size = new Vector2(availableWidth + 2 * ScrollBar.ReservedWidth, height) / scale;
        var sideMargin = (size.X - cardsWidth) / 2;
        List.Padding = new(sideMargin, TopPadding, sideMargin, ResponsiveGrid.ShadowPadding);
        var hadOtherColumns = columns != Columns;
        if (hadOtherColumns || _rows is null)
            _rows = RowKind.Create(() => new CardRow(columns, _cardSize, _makeCard), Fill);
        Columns = columns;
        DivideIntoRows(columns);
        // The list gets its new rows before its new size, which could bring old rows into view.
        List.SetRows(
            _gridRows.Count,
            i => _gridRows[i].IsHeader ? _headers! : _rows!,
            i => _gridRows[i].IsHeader ? _headerHeight : _cardSize.Y
        );
        List.SetSize(size);
        List.Object.LocalScale = new(scale);
        List.AnchorToParent(
            new(0.5f, 1),
            new((_margin.Left - _margin.Right) / 2, TopPadding - _margin.Top)
        );
        // The same scroll position would show other cards now.
        if (hadOtherColumns && middleCard > 0)
            ScrollTo(middleCard);
    }

    /// <summary>Returns the index of the card in the middle of the view, or 0 if the grid is not scrolled.</summary>
    int GetMiddleCardIndex()
    {
        if (List.Offset.Y <= 0 || List.GetMiddleRowIndex() is not (>= 0 and var rowIndex))
            return 0;
        var gridRow = _gridRows[rowIndex];
        return gridRow.First + gridRow.Count / 2;
    }

    /// <summary>Divides the groups into rows, so that no row has cards of two groups.</summary>
    void DivideIntoRows(int columns)
    {
        _gridRows.Clear();
        var first = 0;
        for (var group = 0; group < _groups.Count; group++)
        {
            if (_headers is not null)
                _gridRows.Add(new(group, first, 0));
            var end = first + _groups[group];
            for (; first < end; first += columns)
                _gridRows.Add(new(group, first, Math.Min(columns, end - first)));
            first = end;
        }
    }

    void Fill(CardRow row, int index)
    {
        var gridRow = _gridRows[index];
        row.Show(gridRow.First, gridRow.Count, _fillCard);
        var isAlone =
            gridRow.Count == _groups[gridRow.Group] && GetWideWindowScale(MaxCardScale) > 1;
        row.PlaceCards(isAlone ? (Columns - gridRow.Count) * (_cardSize.X + Gap) / 2 : 0);
        if (_seen.Add(index) && PopsInCardsWhenFirstSeen)
            row.PopInCards();
    }

    int GetRowIndex(int cardIndex)
    {
        for (var i = 0; i < _gridRows.Count; i++)
            if (
                cardIndex >= _gridRows[i].First
                && cardIndex < _gridRows[i].First + _gridRows[i].Count
            )
                return i;
        return -1;
    }
}
