namespace Tolva2.Engine;

/// <summary>A scrollable list for many rows. It creates elements only for the rows in view, and reuses them.</summary>
public sealed class RecyclingList(string? name = null) : ScrollView(name)
{
    /// <summary>How many rows are kept ready beyond each edge of the view.</summary>
    const int RowsBeyondEdge = 1;

    readonly record struct ShownRow(int Index, RowKind Kind, Element Row);

    readonly List<RowKind> _kinds = [];
    readonly List<float> _heights = [];

    /// <summary>
    /// Upper edges of all rows, measured from the top of the list, plus the edge that a further row would have.
    /// </summary>
    readonly List<float> _tops = [0];

    readonly List<ShownRow> _shown = [];
    readonly Dictionary<RowKind, Stack<Element>> _free = [];

    /// <summary>The gap between two rows, in canvas units. Set this property before the rows are set.</summary>
    public float Spacing { get; set; }

    /// <summary>The margin between the edges of the list and its rows.</summary>
    public Insets Padding { get; set; }

    public int Count => _kinds.Count;

    /// <summary>How many row elements the list has created so far. Reusing an element does not count.</summary>
    public int CreatedRowCount { get; private set; }

    /// <summary>Sets the number of rows, and the kind and height of each row. The scroll position stays if possible.</summary>
    public void SetRows(int count, Func<int, RowKind> kind, Func<int, float> height)
    {
        _kinds.Clear();
        _heights.Clear();
        _tops.Clear();
        _tops.Add(Padding.Top);
        for (var i = 0; i < count; i++)
        {
            _kinds.Add(kind(i));
            _heights.Add(height(i));
            _tops.Add(_tops[^1] + _heights[i] + Spacing);
        }
        if (Content is null)
            SetContent(new Element("Rows"));
        Tweens.Kill(Content!);
        RefreshRows();
        DestroyUnusedRows();
    }

    /// <summary>Sets rows of one kind and height. Elements are reused only if each call passes the same kind object.</summary>
    public void SetRows(int count, float height, RowKind kind) =>
        SetRows(count, _ => kind, _ => height);

    /// <summary>Updates the rows in view. Call this method after the data that they show has changed.</summary>
    public void RefreshRows()
    {
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i] is var (index, kind, row))
                if (index < Count && _kinds[index] == kind)
                    kind.Fill(row, index);
                else
                    RecycleRow(i);
        PlaceRows();
    }

    /// <summary>Returns the element of a row, or null if the row is out of view.</summary>
    public Element? GetVisibleRow(int index)
    {
        foreach (var shown in _shown)
            if (shown.Index == index)
                return shown.Row;
        return null;
    }

    /// <summary>Returns the index of the row in the middle of the view, or -1 if the list has no rows.</summary>
    public int GetMiddleRowIndex() => Count == 0 ? -1 : RowIndexAt(Offset.Y + Size.Y / 2);

    /// <summary>
    /// Scrolls until a point of the row and a point of the view are at the same height, if the list is long enough. Both points
    /// are fractions from the top: 0 and 0 align the upper edges, 0.5 and 0.5 centre the row in the view.
    /// </summary>
    public Tween ScrollToRow(
        int index,
        float viewFraction = 0.5f,
        float rowFraction = 0.5f,
        float seconds = 0
    )
    {
        if (Count == 0)
            return ScrollToOffset(Offset, 0);
        index = Math.Clamp(index, 0, Count - 1);
        return ScrollToOffset(
            new(0, _tops[index] + _heights[index] * rowFraction - Size.Y * viewFraction),
            seconds
        );
    }

    /// <summary>Animates a row that was just added: it slides in from above and pushes the following rows down.</summary>
    public Tween SlideInRow(int index, float seconds)
    {
        var room = _heights[index] + Spacing;
        SetRowHeight(0);
        return Tweens
            .FromTo(0, room, seconds, SetRowHeight)
            .WithTarget(Content!)
            .On(TimeSource.Unscaled);

        void SetRowHeight(float height)
        {
            var by = _tops[index] + height - _tops[index + 1];
            for (var i = index + 1; i < _tops.Count; i++)
                _tops[i] += by;
            PlaceRows();
        }
    }

    protected override void OnScrolled()
    {
        if (Count == 0)
            return;
        var first = Math.Max(0, RowIndexAt(Offset.Y) - RowsBeyondEdge);
        var last = Math.Min(Count - 1, RowIndexAt(Offset.Y + Size.Y) + RowsBeyondEdge);
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i].Index < first || _shown[i].Index > last)
                RecycleRow(i);
        for (var i = first; i <= last; i++)
            if (GetVisibleRow(i) is null)
                ShowRow(i);
    }

    protected override void OnResized()
    {
        if (Content is not null)
            PlaceRows();
    }

    /// <summary>Places the rows in view, and updates the size of the scrollable content.</summary>
    void PlaceRows()
    {
        var end = Count == 0 ? 0 : _tops[^1] - Spacing + Padding.Bottom;
        Content!.SetSize(new(Size.X, end));
        foreach (var shown in _shown)
            PlaceRow(shown.Row, shown.Index);
        MoveContentTo(Offset);
    }

    /// <summary>Places a row by its lower edge, because that is the edge that <see cref="SlideInRow"/> moves.</summary>
    void PlaceRow(Element row, int index)
    {
        var top = _tops[index + 1] - Spacing - _heights[index];
        row.AnchorToParent(new(0, 1), new(Padding.Left, -top));
        row.SetSize(new(Size.X - Padding.Left - Padding.Right, _heights[index]));
    }

    void ShowRow(int index)
    {
        var kind = _kinds[index];
        if (!_free.TryGetValue(kind, out var free))
            _free[kind] = free = new();
        if (!free.TryPop(out var row))
        {
            Content!.Add(row = kind.CreateRow());
            CreatedRowCount++;
        }
        row.Object.IsActive = true;
        PlaceRow(row, index);
        _shown.Add(new(index, kind, row));
        kind.Fill(row, index);
    }

    void RecycleRow(int place)
    {
        var (_, kind, row) = _shown[place];
        _shown.RemoveAt(place);
        row.Object.IsActive = false;
        _free[kind].Push(row);
    }

    void DestroyUnusedRows()
    {
        foreach (var (kind, rows) in _free)
        {
            if (_kinds.Contains(kind))
                continue;
            foreach (var row in rows)
                row.Object.Destroy();
            _free.Remove(kind);
        }
    }

    int RowIndexAt(float y)
    {
        var found = _tops.BinarySearch(y);
        return Math.Clamp(found < 0 ? ~found - 1 : found, 0, Count - 1);
    }
}
