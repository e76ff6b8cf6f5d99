namespace Tolva2.Engine;

/// <summary>
/// A long list that makes only as many rows as can be seen, and fills them again as they come into view. Rows may differ in
/// height.
/// </summary>
public sealed class RecyclingList : ScrollView
{
    /// <summary>Rows that are kept ready beyond both edges.</summary>
    const int Spare = 1;

    readonly List<float> _tops = [0];
    readonly List<(int Index, Element Row)> _shown = [];
    readonly Stack<Element> _free = new();
    Func<Element> _make = null!;
    Action<Element, int> _fill = null!;
    int _count;

    /// <summary>How many rows were ever made.</summary>
    public int MadeCount { get; private set; }

    /// <summary>Says what the list shows. Where it stands is kept, as far as there are still rows.</summary>
    public void SetRows(
        int count,
        Func<int, float> height,
        Func<Element> make,
        Action<Element, int> fill
    )
    {
        (_count, _make, _fill) = (count, make, fill);
        _tops.Clear();
        _tops.Add(0);
        for (var i = 0; i < count; i++)
            _tops.Add(_tops[^1] + height(i));
        if (Content is null)
            SetContent(New<Element>("Rows"));
        Refill();
    }

    /// <summary>Fills the rows that are seen again, after their data changed.</summary>
    public void Refill()
    {
        foreach (var (_, row) in _shown)
            Free(row);
        _shown.Clear();
        Content?.SetSize(new(Size.X, _tops[^1]));
        MoveTo(Offset);
    }

    /// <summary>Moves until a row stands in the middle, also one that was not made yet.</summary>
    public Tween CentreOn(int index, float seconds)
    {
        var middle = (_tops[index] + _tops[index + 1]) / 2;
        return GlideTo(new(0, middle - Size.Y / 2), seconds);
    }

    protected override void OnScrolled()
    {
        if (_count == 0)
            return;
        var first = Math.Max(0, RowAt(Offset.Y) - Spare);
        var last = Math.Min(_count - 1, RowAt(Offset.Y + Size.Y) + Spare);
        for (var i = _shown.Count - 1; i >= 0; i--)
        {
            if (_shown[i].Index >= first && _shown[i].Index <= last)
                continue;
            Free(_shown[i].Row);
            _shown.RemoveAt(i);
        }
        for (var i = first; i <= last; i++)
            if (!IsShown(i))
                Show(i);
    }

    protected override void OnResized()
    {
        base.OnResized();
        if (Content is not null)
            Refill();
    }

    bool IsShown(int index)
    {
        foreach (var (shown, _) in _shown)
            if (shown == index)
                return true;
        return false;
    }

    void Show(int index)
    {
        if (!_free.TryPop(out var row))
        {
            row = _make();
            Content!.Add(row);
            MadeCount++;
        }
        row.Object.IsActive = true;
        row.Place(new(0, 1), new(0, -_tops[index]));
        row.SetSize(new(Size.X, _tops[index + 1] - _tops[index]));
        _shown.Add((index, row));
        _fill(row, index);
    }

    void Free(Element row)
    {
        row.Object.IsActive = false;
        _free.Push(row);
    }

    int RowAt(float y)
    {
        var found = _tops.BinarySearch(y);
        return Math.Clamp(found < 0 ? ~found - 1 : found, 0, Math.Max(0, _count - 1));
    }
}
