namespace Tolva2.Engine;

/// <summary>
/// A long list that makes only as many rows as can be seen, and fills them again as they come into view. Rows may differ in
/// kind and height.
/// </summary>
public sealed class RecyclingList : ScrollView
{
    /// <summary>Rows that are kept ready beyond both edges.</summary>
    const int Spare = 1;

    readonly record struct ShownRow(int Index, RowKind Kind, Element Row);

    readonly List<RowKind> _kinds = [];
    readonly List<float> _heights = [];

    /// <summary>Where each row begins, and where one after the last would.</summary>
    readonly List<float> _tops = [0];

    readonly List<ShownRow> _shown = [];
    readonly Dictionary<RowKind, Stack<Element>> _free = [];

    /// <summary>Between two rows; as the padding, it counts from the next <see cref="SetRows(int, Func{int, RowKind}, Func{int, float})"/> on.</summary>
    public float Spacing { get; set; }

    /// <summary>Free around all rows.</summary>
    public Edges Padding { get; set; }

    public int Count => _kinds.Count;

    /// <summary>How many rows were ever made.</summary>
    public int MadeCount { get; private set; }

    /// <summary>
    /// Says what the list shows. Where it stands is kept, as far as there are still rows, and so are rows whose index has the
    /// same kind as before.
    /// </summary>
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
            SetContent(New<Element>("Rows"));
        Tweens.Kill(Content!);
        Refill();
        DropUnusedKinds();
    }

    /// <summary>Rows of one kind. A view that says this more than once keeps the kind, and with it the rows.</summary>
    public void SetRows(int count, float height, RowKind kind) =>
        SetRows(count, _ => kind, _ => height);

    /// <summary>Fills the rows that are seen again, after their data changed. Each one keeps its index.</summary>
    public void Refill()
    {
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i] is var (index, kind, row))
                if (index < Count && _kinds[index] == kind)
                    kind.Fill(row, index);
                else
                    Free(i);
        Lay();
    }

    /// <summary>The row that shows an index now; null while that is out of view.</summary>
    public Element? RowAt(int index)
    {
        foreach (var shown in _shown)
            if (shown.Index == index)
                return shown.Row;
        return null;
    }

    /// <summary>
    /// Moves to a row, also to one that was not made yet, as far as there is room. It says which place of the row meets which
    /// place of the list, in shares from above: 0 and 0 bring it to the upper edge, without them it stands in the middle.
    /// </summary>
    public Tween ScrollTo(int index, float atView = 0.5f, float atRow = 0.5f, float seconds = 0)
    {
        if (Count == 0)
            return GlideTo(Offset, 0);
        index = Math.Clamp(index, 0, Count - 1);
        return GlideTo(new(0, _tops[index] + _heights[index] * atRow - Size.Y * atView), seconds);
    }

    /// <summary>A new row comes from above and pushes the next ones down.</summary>
    public Tween SlideIn(int index, float seconds)
    {
        var room = _heights[index] + Spacing;
        Grow(0);
        return Tweens.Number(0, room, seconds, Grow).WithTarget(Content!).On(Pace.Unscaled);

        void Grow(float height)
        {
            var by = _tops[index] + height - _tops[index + 1];
            for (var i = index + 1; i < _tops.Count; i++)
                _tops[i] += by;
            Lay();
        }
    }

    protected override void OnScrolled()
    {
        if (Count == 0)
            return;
        var first = Math.Max(0, IndexAt(Offset.Y) - Spare);
        var last = Math.Min(Count - 1, IndexAt(Offset.Y + Size.Y) + Spare);
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i].Index < first || _shown[i].Index > last)
                Free(i);
        for (var i = first; i <= last; i++)
            if (RowAt(i) is null)
                Show(i);
    }

    protected override void OnResized()
    {
        if (Content is not null)
            Lay();
    }

    /// <summary>Puts the rows where they belong.</summary>
    void Lay()
    {
        var end = Count == 0 ? 0 : _tops[^1] - Spacing + Padding.Bottom;
        Content!.SetSize(new(Size.X, end));
        foreach (var shown in _shown)
            Put(shown.Row, shown.Index);
        MoveTo(Offset);
    }

    /// <summary>A row hangs on the start of the next one, so that it slides in from above.</summary>
    void Put(Element row, int index)
    {
        var top = _tops[index + 1] - Spacing - _heights[index];
        row.Place(new(0, 1), new(Padding.Left, -top));
        row.SetSize(new(Size.X - Padding.Left - Padding.Right, _heights[index]));
    }

    void Show(int index)
    {
        var kind = _kinds[index];
        if (!_free.TryGetValue(kind, out var free))
            _free[kind] = free = new();
        if (!free.TryPop(out var row))
        {
            Content!.Add(row = kind.Make());
            MadeCount++;
        }
        row.Object.IsActive = true;
        Put(row, index);
        _shown.Add(new(index, kind, row));
        kind.Fill(row, index);
    }

    void Free(int place)
    {
        var (_, kind, row) = _shown[place];
        _shown.RemoveAt(place);
        row.Object.IsActive = false;
        _free[kind].Push(row);
    }

    void DropUnusedKinds()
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

    int IndexAt(float y)
    {
        var found = _tops.BinarySearch(y);
        return Math.Clamp(found < 0 ? ~found - 1 : found, 0, Count - 1);
    }
}
