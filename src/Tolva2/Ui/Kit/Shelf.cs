namespace Tolva2.Ui;

/// <summary>
/// Equal parts in as many columns as the window has room for: below each other in a tall one, side by side in a wide one.
/// Where they are too many, they scroll; where they are few, they grow.
/// </summary>
public sealed class Shelf : WindowFrame
{
    const float Gap = 36;
    const float LargestParts = 1.6f;

    /// <summary>The shadows of the parts belong to what is seen of the list.</summary>
    internal const float ShadowRoom = 24;

    ScrollView _view = null!;
    Grid _grid = null!;

    /// <summary>What stands above and below, and how near the parts come to the sides.</summary>
    Edges _margin;

    public static Shelf Make(Edges margin, ReadOnlySpan<Element> parts)
    {
        var shelf = New<Shelf>("Shelf");
        shelf._margin = margin;
        shelf._grid = New<Grid>("Grid");
        (shelf._grid.Cell, shelf._grid.Spacing) = (parts[0].Size, new(Gap));
        shelf._grid.Padding = ShadowRoom;
        foreach (var part in parts)
            shelf._grid.Add(part);
        shelf.Add(shelf._view = New<ScrollView>("Scroll"));
        shelf._view.SetContent(shelf._grid);
        shelf.OnResized();
        return shelf;
    }

    /// <summary>Moves until the part stands in the middle, as far as there is room.</summary>
    public void ShowPart(Element part, float seconds) => _view.CentreOn(part, seconds);

    /// <summary>Closes the gaps of parts that were switched off, and makes room for those that came.</summary>
    public void Refresh() => OnResized();

    protected override void OnResized()
    {
        if (_view is null)
            return;
        var count = Math.Max(1, _grid.Object.Children.Count(part => part.IsActive));
        var (room, cell) = (Width - _margin.Left - _margin.Right, _grid.Cell + new Vector2(Gap));
        var most = Math.Clamp((int)((room + Gap) / cell.X), 1, count);
        var rows = (count + most - 1) / most;
        // Four stand two by two rather than three and one.
        _grid.Columns = (count + rows - 1) / rows;
        var parts = new Vector2(_grid.Columns, rows) * cell - new Vector2(Gap - 2 * ShadowRoom);
        var height = Height - _margin.Top - _margin.Bottom + 2 * ShadowRoom;
        _view.SetSize(new(parts.X, Math.Min(parts.Y, height)));
        // Rows hang in the middle, a column below its headline.
        var areRows = _grid.Columns > 1;
        var growth = areRows ? Math.Min(room / parts.X, height / parts.Y) : 1;
        growth = Math.Clamp(growth, 1, LargestParts);
        var free = areRows ? Math.Max(0, height - parts.Y * growth) / 2 : 0;
        _view.Place(new(0.5f, 1), new(0, ShadowRoom - _margin.Top - free));
        _view.Object.LocalScale = new(growth);
    }
}
