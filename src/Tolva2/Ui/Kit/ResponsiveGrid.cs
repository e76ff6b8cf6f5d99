namespace Tolva2.Ui;

/// <summary>
/// A grid of equal elements that adapts its number of columns to the window: often one in a tall window, and several in a wide
/// one. The elements are enlarged if there is space left, and the grid scrolls if there is not enough.
/// </summary>
public sealed class ResponsiveGrid : FullWidthElement
{
    const float Gap = 36;
    const float MaxScale = 1.6f;
    internal const float MinScale = 0.9f;

    /// <summary>Space around the elements for their shadows, which the list would cut off otherwise.</summary>
    internal const float ShadowPadding = 24;

    readonly ScrollView _view;
    readonly Grid _grid;

    /// <summary>Free space around the grid, for example for the nav bar below it.</summary>
    readonly Insets _margin;

    public ResponsiveGrid(Insets margin, ReadOnlySpan<Element> children)
        : base("Shelf")
    {
        _margin = margin;
        _grid = new Grid("Grid");
        (_grid.CellSize, _grid.Spacing) = (children[0].Size, new(Gap));
        _grid.Padding = ShadowPadding;
        foreach (var child in children)
            _grid.Add(child);
        Add(_view = new ScrollView("Scroll"));
        _view.SetContent(_grid);
        OnResized();
    }

    /// <summary>Returns how many columns fit into a width if the children may shrink to <see cref="MinScale"/>.</summary>
    internal static int CountColumns(float width, float childWidth, float gap) =>
        (int)((width / MinScale + gap) / (childWidth + gap));

    /// <summary>Scrolls until the child is in the middle of the view, or as close to the middle as possible.</summary>
    public void ScrollToChild(Element child, float seconds) => _view.CentreOn(child, seconds);

    /// <summary>Arranges the children again. Call this method after children were activated or deactivated.</summary>
    public void Refresh() => OnResized();

    protected override void OnResized()
    {
        var count = Math.Max(1, _grid.Object.Children.Count(child => child.IsActive));
        var availableSize = new Vector2(
            Width - _margin.Left - _margin.Right,
            Height - _margin.Top - _margin.Bottom + 2 * ShadowPadding
        );
        _grid.Columns = GetBestColumnCount(count, availableSize);
        var gridSize = GetGridSize(count, _grid.Columns);
        // Several columns are centred vertically. A single column begins at the top, below the headline.
        var hasSeveralColumns = _grid.Columns > 1;
        var scale = hasSeveralColumns
            ? Math.Max(
                GetFittingScale(gridSize, availableSize),
                Math.Min(availableSize.X / gridSize.X, 1)
            )
            : 1;
        var topMargin = hasSeveralColumns
            ? Math.Max(0, availableSize.Y - gridSize.Y * scale) / 2
            : 0;
        _view.SetSize(new(gridSize.X, Math.Min(gridSize.Y, availableSize.Y / scale)));
        _view.AnchorToParent(new(0.5f, 1), new(0, ShadowPadding - _margin.Top - topMargin));
        _view.Object.LocalScale = new(scale);
    }

    /// <summary>Returns how many columns fit, or a smaller number if the children can be larger that way.</summary>
    int GetBestColumnCount(int childCount, Vector2 availableSize)
    {
        var maxColumns = Math.Clamp(
            CountColumns(availableSize.X, _grid.CellSize.X, Gap),
            1,
            childCount
        );
        // Avoids a nearly empty last row: four children form two rows of two, instead of a row of three and a row of one.
        var columns = CountLines(childCount, CountLines(childCount, maxColumns));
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

    /// <summary>Returns how many rows are needed with this many children per row, or columns with this many per column.</summary>
    static int CountLines(int childCount, int childrenPerLine) =>
        (childCount + childrenPerLine - 1) / childrenPerLine;

    /// <summary>Returns the scale at which all children are in view at once, up to <see cref="MaxScale"/>.</summary>
    static float GetFittingScale(Vector2 contentSize, Vector2 availableSize) =>
        Math.Min(
            Math.Min(availableSize.X / contentSize.X, availableSize.Y / contentSize.Y),
            MaxScale
        );
}
