namespace Tolva2.Ui;

/// <summary>
/// Elements in rows, which adapt to the window: often one element per row in a tall window, and several in a wide one. In each
/// row, the elements are widened until they fill it, and are equally high. The rows are enlarged if there is space left, and
/// scroll if there is not enough.
/// </summary>
public sealed class ResponsiveGrid : FullWidthElement
{
    const float Gap = 36;
    const float MaxScale = 1.6f;

    /// <summary>Width of the cards and panels of all menus in a wide window, so that their margins are equal.</summary>
    public const float MaxPageWidth = 3060;
    internal const float MinScale = 0.9f;

    /// <summary>Space around the elements for their shadows, which the list would cut off otherwise.</summary>
    internal const float ShadowPadding = 24;

    /// <summary>All elements, with the smallest size of each.</summary>
    readonly List<(Element Element, Vector2 MinSize)> _children = [];

    readonly ScrollView _view;
    readonly Element _rows;

    /// <summary>Free space around the grid, for example for the nav bar below it.</summary>
    readonly Insets _margin;

    /// <summary>Makes a grid of these elements. Each has its smallest size now.</summary>
    public ResponsiveGrid(Insets margin, ReadOnlySpan<Element> children)
        : base("Shelf")
    {
        _margin = margin;
        _rows = new Element("Rows");
        foreach (var child in children)
        {
            _children.Add((child, child.Size));
            _rows.Add(child);
        }
        Add(_view = new ScrollView("Scroll"));
        _view.SetContent(_rows);
        OnResized();
    }

    /// <summary>Scrolls until a child is in the middle of the view, or as close to the middle as possible.</summary>
    public void CentreOn(Element child, float seconds) => _view.CentreOn(child, seconds);

    /// <summary>Arranges the children again. Call this method after some of them were activated or deactivated.</summary>
    public void Refresh() => OnResized();

    protected override void OnResized()
    {
        var availableSize = new Vector2(
            Math.Min(Width - _margin.Left - _margin.Right, MaxPageWidth + 2 * ShadowPadding),
            Height - _margin.Top - _margin.Bottom + 2 * ShadowPadding
        );
        // An element that is wider than a tall window gets narrower there.
        (Element Element, Vector2 MinSize)[] visible =
        [
            .. from child in _children
            where child.Element.Object.IsActive
            select child with
            {
                MinSize = child.MinSize with { X = Math.Min(child.MinSize.X, availableSize.X) },
            },
        ];
        if (visible.Length == 0)
            return;
        var rows = GetBestRows(visible, availableSize);
        var size = GetSize(rows);
        // Several columns are centred vertically. A single column begins at the top, below the headline.
        var hasSeveralColumns = rows.Count < visible.Length;
        var scale = hasSeveralColumns
            ? Math.Max(GetFittingScale(size, availableSize), Math.Min(availableSize.X / size.X, 1))
            : 1;
        var topMargin = hasSeveralColumns ? Math.Max(0, availableSize.Y - size.Y * scale) / 2 : 0;
        FillRows(rows, size);
        _view.SetSize(new(size.X, Math.Min(size.Y, availableSize.Y / scale)));
        _view.AnchorToParent(new(0.5f, 1), new(0, ShadowPadding - _margin.Top - topMargin));
        _view.Object.LocalScale = new(scale);
    }

    /// <summary>
    /// Places the children so that they fill all rows. Those in one row are equally wide, unless that is too narrow for one of
    /// them.
    /// </summary>
    void FillRows(List<(Element Element, Vector2 MinSize)[]> rows, Vector2 size)
    {
        _rows.SetSize(size);
        var y = -ShadowPadding;
        foreach (var row in rows)
        {
            var height = GetHeight(row);
            var width = size.X - 2 * ShadowPadding - (row.Length - 1) * Gap;
            var equalWidth = width / row.Length;
            var areEqual = row.All(child => child.MinSize.X <= equalWidth);
            var widening = width / row.Sum(child => child.MinSize.X);
            var x = ShadowPadding;
            foreach (var (child, minSize) in row)
            {
                child.SetSize(new(areEqual ? equalWidth : minSize.X * widening, height));
                child.On(ElementLayout.TopLeft, x + child.Width / 2, y - child.Height / 2);
                x += child.Width + Gap;
            }
            y -= height + Gap;
        }
    }

    /// <summary>Returns the rows in which the children are largest, or one child per row if two do not fit into any.</summary>
    static List<(Element Element, Vector2 MinSize)[]> GetBestRows(
        (Element Element, Vector2 MinSize)[] children,
        Vector2 availableSize
    )
    {
        var rowWidths =
            from first in Enumerable.Range(0, children.Length)
            from count in Enumerable.Range(2, Math.Max(0, children.Length - first - 1))
            let width = GetWidth(children.AsSpan(first, count))
            where width * MinScale <= availableSize.X
            orderby width
            select width;
        return rowWidths
            .Select(width => SplitIntoRows(children, width))
            .MaxBy(rows => GetFittingScale(GetSize(rows), availableSize))
            ?? SplitIntoRows(children, maxWidth: 0);
    }

    /// <summary>Puts as many children into each row as fit into the width, but at least one.</summary>
    static List<(Element Element, Vector2 MinSize)[]> SplitIntoRows(
        ReadOnlySpan<(Element Element, Vector2 MinSize)> children,
        float maxWidth
    )
    {
        var rows = new List<(Element Element, Vector2 MinSize)[]>();
        while (!children.IsEmpty)
        {
            var count = 1;
            while (count < children.Length && GetWidth(children[..(count + 1)]) <= maxWidth)
                count++;
            rows.Add([.. children[..count]]);
            children = children[count..];
        }
        return rows;
    }

    static Vector2 GetSize(List<(Element Element, Vector2 MinSize)[]> rows) =>
        new(
            rows.Max(row => GetWidth(row)),
            rows.Sum(row => GetHeight(row) + Gap) - Gap + 2 * ShadowPadding
        );

    static float GetHeight((Element Element, Vector2 MinSize)[] row) =>
        row.Max(child => child.MinSize.Y);

    static float GetWidth(ReadOnlySpan<(Element Element, Vector2 MinSize)> row)
    {
        var width = 2 * ShadowPadding - Gap;
        foreach (var (_, minSize) in row)
            width += minSize.X + Gap;
        return width;
    }

    /// <summary>Returns the scale at which all children are in view at once, up to <see cref="MaxScale"/>.</summary>
    static float GetFittingScale(Vector2 contentSize, Vector2 availableSize) =>
        Math.Min(
            Math.Min(availableSize.X / contentSize.X, availableSize.Y / contentSize.Y),
            MaxScale
        );
}
