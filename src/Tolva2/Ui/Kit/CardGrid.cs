namespace Tolva2.Ui;

/// <summary>
/// A scrollable grid of cards with as many columns as the window has room for. The cards can be in groups with headers. In a wide
/// window, cards are larger, and a group that fits into one row is centred. Elements exist only for the rows in view, and are
/// reused.
/// </summary>
public sealed class CardGrid : FullWidthElement
{
    const float Gap = 24;

    /// <summary>
    /// Largest gap between two cards of a row. If the window shows whole rows, the cards move apart until they fill its width.
    /// </summary>
    const float MaxCardGap = 130;

    /// <summary>How much larger than necessary the gap between two rows can be if the window shows whole rows.</summary>
    const float MaxExtraRowGap = 16;

    /// <summary>Smallest scale of the cards if the window shows whole rows.</summary>
    const float MinScaleOfWholeRows = 0.85f;

    /// <summary>
    /// Largest free space at the right of cards that stand beside something else. It is the margin of all menus in a window of 16:9.
    /// </summary>
    const float MaxRightMargin = 176;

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

    float _gapX = Gap;

    /// <summary>Index of the first row for which the cards were sized, if the window shows whole rows.</summary>
    int _firstWholeRow;

    internal CardGrid(
        Insets margin,
        Vector2 cardSize,
        Func<Element> makeCard,
        Action<Element, int> fillCard
    )
    {
        (_margin, _cardSize, _makeCard, _fillCard) = (margin, cardSize, makeCard, fillCard);
        Add(List = new RecyclingList("Cards"));
        ScrollBar = List.Add(new ScrollBar(List));
        OnResized();
    }

    public RecyclingList List { get; }

    public ScrollBar ScrollBar { get; }

    public int Columns { get; private set; }

    /// <summary>Width of a full row of cards in canvas units.</summary>
    public float RowWidth { get; private set; }

    /// <summary>
    /// Highest number of columns. If the window has room for more, the columns are centred. Call <see cref="Show"/> after a change.
    /// </summary>
    public int MaxColumns { get; set; } = int.MaxValue;

    /// <summary>Largest scale of the cards. They are enlarged only in a wide window.</summary>
    public float MaxCardScale { get; set; } = 1.35f;

    /// <summary>
    /// Part of a wide window that stays free at the left, for example for a picture, as a fraction of the window's width.
    /// </summary>
    public float ReservedLeftFraction
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    }

    /// <summary>Height above the cards that stays free in a tall window, in addition to the margin, for example for a text.</summary>
    public float ReservedTopInTallWindow
    {
        get;
        set
        {
            field = value;
            OnResized();
        }
    }

    /// <summary>
    /// How many rows, with headers, a wide window shows from the start without cutting one off. The cards are as large as these
    /// rows allow. 0 if only the width counts.
    /// </summary>
    public int WholeRowsInWideWindow { get; set; }

    /// <summary>
    /// How much of the row below the whole rows is visible too, in canvas units, so that players see that the list goes on. Includes
    /// the gap above that row.
    /// </summary>
    public float VisibleHeightOfNextRow { get; set; }

    /// <summary>
    /// Smallest gap between two rows if the window shows whole rows. The hats of the next row stay out of view if they fit into it.
    /// </summary>
    public float MinRowGap { get; set; } = 44;

    /// <summary>Whether cards pop in when they come into view for the first time after a call of <see cref="Show"/>.</summary>
    public bool PopsInCardsWhenFirstSeen { get; set; }

    /// <summary>Seconds between two cards of the same row when they pop in.</summary>
    public float PopInInterval { get; set; } = 0.035f;

    /// <summary>Returns the height that a card needs, by its index. If this is null, all cards are equally high.</summary>
    public Func<int, float>? GetCardHeight { get; set; }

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

    bool ShowsWholeRows => WholeRowsInWideWindow > 0 && GetWideWindowScale(MaxCardScale) > 1;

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

    /// <summary>Updates the cards and their heights. Call this method after the data that they show has changed.</summary>
    public void RefreshCards()
    {
        if (GetCardHeight is null)
            List.RefreshRows();
        else
            SetRows();
    }

    /// <summary>Returns the card with this index, or null if it is out of view.</summary>
    public Element? CardAt(int index) =>
        GetRowIndex(index) is var rowIndex and >= 0 && List.GetVisibleRow(rowIndex) is CardRow row
            ? row.CardAt(index - _gridRows[rowIndex].First)
            : null;

    /// <summary>
    /// Scrolls to the row of a card, as <see cref="RecyclingList.ScrollToRow"/> does. If the window shows whole rows, the view begins
    /// with the header or the upper edge of a row, and the cards are resized until the rows below it fit.
    /// </summary>
    public Tween ScrollTo(
        int cardIndex,
        float viewFraction = 0.5f,
        float rowFraction = 0.5f,
        float seconds = 0
    )
    {
        if (!ShowsWholeRows)
            return List.ScrollToRow(GetRowIndex(cardIndex), viewFraction, rowFraction, seconds);
        _firstWholeRow = GetFirstWholeRow(cardIndex);
        OnResized();
        return ScrollToWholeRows(cardIndex, seconds);
    }

    /// <summary>Makes the cards in view pop in, one after another in each row.</summary>
    public void PopInCards()
    {
        for (var i = 0; i < _gridRows.Count; i++)
            (List.GetVisibleRow(i) as CardRow)?.PopInCards(PopInInterval);
    }

    protected override void OnExtraWidthChanged(float extraPerSide)
    {
        if (!StaysInsideParent)
            base.OnExtraWidthChanged(extraPerSide);
    }

    protected override void OnResized()
    {
        var middleCard = GetMiddleCardIndex();
        var isWide = SplitView.FitsSideBySide(Width);
        var leftMargin = _margin.Left + (isWide ? ReservedLeftFraction * Width : 0);
        var topMargin = _margin.Top + (isWide ? 0 : ReservedTopInTallWindow);
        var rightMargin =
            isWide && ReservedLeftFraction > 0
                ? Math.Clamp(
                    (Width - ResponsiveGrid.MaxPageWidth) / 2,
                    _margin.Right,
                    MaxRightMargin
                )
                : _margin.Right;
        var availableWidth = Width - leftMargin - rightMargin;
        var availableHeight = Height - topMargin - _margin.Bottom;
        var columns = CountColumns(availableWidth);
        DivideIntoRows(columns);
        var nextRowHeight = ShowsWholeRows ? VisibleHeightOfNextRow : 0;
        var heightForWholeRows = availableHeight - nextRowHeight;
        var (wholeRowsHeight, maxScale) = (0f, GetWideWindowScale(MaxCardScale));
        if (ShowsWholeRows && heightForWholeRows > 0)
        {
            // Larger cards leave room for fewer columns, but groups that fit into one row stay there.
            if (columns < MaxColumns)
            {
                columns = CountColumns(availableWidth * GetWholeRowsHeight() / heightForWholeRows);
                DivideIntoRows(columns);
            }
            wholeRowsHeight = GetWholeRowsHeight();
            maxScale = Math.Min(maxScale, heightForWholeRows / wholeRowsHeight);
        }
        var cardsWidth = columns * (_cardSize.X + Gap) - Gap;
        var scale = Math.Max(
            Math.Min(availableWidth / cardsWidth, maxScale),
            wholeRowsHeight > 0 ? MinScaleOfWholeRows : ResponsiveGrid.MinScale
        );
        var size =
            new Vector2(
                availableWidth + 2 * ScrollBar.ReservedWidth,
                availableHeight + TopPadding + ResponsiveGrid.ShadowPadding
            ) / scale;
        _gapX =
            wholeRowsHeight > 0 && columns > 1
                ? Math.Clamp(
                    Gap + (availableWidth / scale - cardsWidth) / (columns - 1),
                    Gap,
                    MaxCardGap
                )
                : Gap;
        cardsWidth += (columns - 1) * (_gapX - Gap);
        RowWidth = cardsWidth * scale;
        var sideMargin = (size.X - cardsWidth) / 2;
        List.Padding = new(
            sideMargin,
            TopPadding,
            sideMargin,
            ResponsiveGrid.ShadowPadding + nextRowHeight / scale
        );
        // If the width limits the cards, the rows move apart instead of uncovering a part of the next one.
        List.Spacing =
            wholeRowsHeight > 0
                ? Math.Clamp(
                    MinRowGap
                        + (heightForWholeRows / scale - wholeRowsHeight)
                            / (WholeRowsInWideWindow - 1),
                    MinRowGap,
                    MinRowGap + MaxExtraRowGap
                )
                : Gap;
        var hadOtherColumns = columns != Columns;
        if (hadOtherColumns || _rows is null)
            _rows = RowKind.Create(() => new CardRow(columns, _cardSize, _makeCard), Fill);
        Columns = columns;
        // The list gets its new rows before its new size, which could bring old rows into view.
        SetRows();
        List.SetSize(size);
        List.Object.LocalScale = new(scale);
        List.AnchorToParent(
            new(0.5f, 1),
            new((leftMargin - rightMargin) / 2, TopPadding - topMargin)
        );
        // The same scroll position would show other cards now.
        if (!hadOtherColumns || middleCard == 0)
            return;
        if (ShowsWholeRows)
            ScrollToWholeRows(middleCard, seconds: 0);
        else
            ScrollTo(middleCard);
    }

    void SetRows() =>
        List.SetRows(
            _gridRows.Count,
            i => _gridRows[i].IsHeader ? _headers! : _rows!,
            GetRowHeight
        );

    Tween ScrollToWholeRows(int cardIndex, float seconds) =>
        List.ScrollToRow(
            GetFirstWholeRow(cardIndex),
            List.Padding.Top / List.Height,
            rowFraction: 0,
            seconds
        );

    /// <summary>Returns the index of the row with which the view begins if a card is in the middle of the view.</summary>
    int GetFirstWholeRow(int cardIndex)
    {
        var first = Math.Max(0, GetRowIndex(cardIndex) - WholeRowsInWideWindow / 2);
        return first > 0 && _gridRows[first - 1].IsHeader ? first - 1 : first;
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

    int CountColumns(float availableWidth) =>
        Math.Clamp(ResponsiveGrid.CountColumns(availableWidth, _cardSize.X, Gap), 1, MaxColumns);

    /// <summary>
    /// Returns the height of the rows that a wide window shows without cutting one off. Missing rows count too, so that cards in a
    /// short list are not larger.
    /// </summary>
    float GetWholeRowsHeight()
    {
        var height = (WholeRowsInWideWindow - 1) * MinRowGap;
        var first = Math.Clamp(_gridRows.Count - WholeRowsInWideWindow, 0, _firstWholeRow);
        for (var i = first; i < first + WholeRowsInWideWindow; i++)
            height += i < _gridRows.Count ? GetRowHeight(i) : _cardSize.Y;
        return height;
    }

    float GetRowHeight(int index)
    {
        var gridRow = _gridRows[index];
        if (gridRow.IsHeader)
            return _headerHeight;
        if (GetCardHeight is null)
            return _cardSize.Y;
        var height = 0f;
        for (var i = 0; i < gridRow.Count; i++)
            height = Math.Max(height, GetCardHeight(gridRow.First + i));
        return height;
    }

    void Fill(CardRow row, int index)
    {
        var gridRow = _gridRows[index];
        row.Show(gridRow.First, gridRow.Count, _fillCard);
        var isAlone =
            gridRow.Count == _groups[gridRow.Group] && GetWideWindowScale(MaxCardScale) > 1;
        row.PlaceCards(isAlone ? (Columns - gridRow.Count) * (_cardSize.X + _gapX) / 2 : 0, _gapX);
        if (_seen.Add(index) && PopsInCardsWhenFirstSeen)
            row.PopInCards(PopInInterval);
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
