namespace Tolva2.Ui;

/// <summary>
/// Equal parts in as many columns as the window has room for: below each other in a tall one, side by side in a wide one.
/// Where they are too many, they scroll; where they are few, they grow. They become a little smaller if a column more fits then.
/// </summary>
public sealed class ResponsiveGrid : FullWidthElement
{
    const float Gap = 36;
    const float MaxScale = 1.6f;
    internal const float MinScale = 0.9f;

    /// <summary>The shadows of the parts belong to what is seen of the list.</summary>
    internal const float ShadowPadding = 24;

    ScrollView _view = null!;
    Grid _grid = null!;

    /// <summary>What stands above and below, and how near the parts come to the sides.</summary>
    Insets _margin;

    public static ResponsiveGrid Make(Insets margin, ReadOnlySpan<Element> children)
    {
        var shelf = New<ResponsiveGrid>("Shelf");
        shelf._margin = margin;
        shelf._grid = New<Grid>("Grid");
        (shelf._grid.CellSize, shelf._grid.Spacing) = (children[0].Size, new(Gap));
        shelf._grid.Padding = ShadowPadding;
        foreach (var part in children)
            shelf._grid.Add(part);
        shelf.Add(shelf._view = New<ScrollView>("Scroll"));
        shelf._view.SetContent(shelf._grid);
        shelf.OnResized();
        return shelf;
    }

    /// <summary>How many parts a window has room for, side by side.</summary>
    internal static int CountColumns(float width, float childWidth, float gap) =>
        (int)((width / MinScale + gap) / (childWidth + gap));

    /// <summary>Moves until the part stands in the middle, as far as there is room.</summary>
    public void ScrollToChild(Element child, float seconds) => _view.CentreOn(child, seconds);

    /// <summary>Closes the gaps of parts that were switched off, and makes room for those that came.</summary>
    public void Refresh() => OnResized();

    protected override void OnResized()
    {
        if (_view is null)
            return;
        var count = Math.Max(1, _grid.Object.Children.Count(part => part.IsActive));
        var room = new Vector2(
            Width - _margin.Left - _margin.Right,
            Height - _margin.Top - _margin.Bottom + 2 * ShadowPadding
        );
        _grid.Columns = GetBestColumnCount(count, room);
        var parts = GetGridSize(count, _grid.Columns);
        // Rows hang in the middle, a column below its headline.
        var areRows = _grid.Columns > 1;
        var growth = areRows
            ? Math.Max(GetFittingScale(parts, room), Math.Min(room.X / parts.X, 1))
            : 1;
        var free = areRows ? Math.Max(0, room.Y - parts.Y * growth) / 2 : 0;
        _view.SetSize(new(parts.X, Math.Min(parts.Y, room.Y / growth)));
        _view.AnchorToParent(new(0.5f, 1), new(0, ShadowPadding - _margin.Top - free));
        _view.Object.LocalScale = new(growth);
    }

    /// <summary>As many as there is room for, unless the parts are larger in fewer.</summary>
    int GetBestColumnCount(int childCount, Vector2 availableSize)
    {
        var most = Math.Clamp(CountColumns(availableSize.X, _grid.CellSize.X, Gap), 1, childCount);
        // Four stand two by two rather than three and one.
        var columns = CountLines(childCount, CountLines(childCount, most));
        for (var fewer = columns - 1; fewer > 1; fewer--)
            if (
                GetFittingScale(GetGridSize(childCount, fewer), availableSize)
                >= GetFittingScale(GetGridSize(childCount, columns), availableSize)
            )
                columns = fewer;
        return columns;
    }

    Vector2 GetGridSize(int childCount, int columns) =>
        new Vector2(columns, CountLines(childCount, columns)) * (_grid.CellSize + new Vector2(Gap))
        - new Vector2(Gap - 2 * ShadowPadding);

    /// <summary>Rows of so many columns, or columns of so many rows.</summary>
    static int CountLines(int childCount, int childrenPerLine) =>
        (childCount + childrenPerLine - 1) / childrenPerLine;

    /// <summary>At which all of them are seen at once.</summary>
    static float GetFittingScale(Vector2 contentSize, Vector2 availableSize) =>
        Math.Min(
            Math.Min(availableSize.X / contentSize.X, availableSize.Y / contentSize.Y),
            MaxScale
        );
}
