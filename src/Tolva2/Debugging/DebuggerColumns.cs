using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>Arranges the sections of the debug menu in as many columns as fit into the window.</summary>
sealed class DebuggerColumns : FullWidthElement
{
    const float Gap = 40;
    const float HeaderHeight = 170;

    readonly IReadOnlyList<DebuggerSection> _sections;
    readonly ScrollView _view;
    readonly StackPanel _row;
    StackPanel[] _columns = [];

    public DebuggerColumns(UiKit kit, Action close, IReadOnlyList<DebuggerSection> sections)
        : base("Testers' menu")
    {
        _sections = sections;
        Add(
            kit.PlainText("Tolva Debugger", TextStyles.Headline, 800).At(ElementLayout.Top, y: -40)
        );
        Add(
            kit.IconButton("Close", Icons.Cross, Palette.Danger, close)
                .At(ElementLayout.TopRight, -40, -45)
        );
        Add(_view = new ScrollView("Scroll"));
        _view.Anchors = (new(0.5f, 0), new(0.5f, 1));
        _view.AnchoredPosition = new(0, -HeaderHeight / 2);
        _row = kit.Row();
        _row.Spacing = Gap;
        _row.ChildAlignment = new(0.5f, 1);
        _row.Padding = Gap;
        _view.SetContent(_row);
        OnResized();
    }

    protected override void OnResized()
    {
        var column = DebuggerSection.WidthWithMargins + Gap;
        var count = Math.Clamp((int)((Width - Gap) / column), 1, Math.Max(1, _sections.Count));
        _view.SetSize(new(count * column + Gap, Height - HeaderHeight));
        if (count != _columns.Length)
            DistributeSections(count);
    }

    /// <summary>Distributes the sections row by row, so that the first ones are at the top.</summary>
    void DistributeSections(int columnCount)
    {
        var before = _columns;
        _columns = [.. Enumerable.Range(0, columnCount).Select(_ => AddColumn())];
        for (var i = 0; i < _sections.Count; i++)
            _columns[i % columnCount].Add(_sections[i]);
        foreach (var column in before)
            column.Object.Destroy();
    }

    StackPanel AddColumn()
    {
        var column = new StackPanel("Column");
        column.Spacing = Gap;
        column.ChildAlignment = new(0.5f, 1);
        _row.Add(column);
        return column;
    }
}
