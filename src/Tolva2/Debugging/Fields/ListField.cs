using Tolva2.Ui;

namespace Tolva2.Debugging;

/// <summary>One item in a list of the debug menu.</summary>
/// <param name="Id">Passed to the callback when the item is chosen. If empty, the title is used.</param>
public sealed record ListFieldItem(
    string Title,
    string Subtitle = "",
    Func<Picture>? Image = null,
    string Id = ""
)
{
    public string Id { get; } = Id == "" ? Title : Id;
}

/// <summary>Field of the debug menu with a list of items, split into pages, from which the tester can choose one.</summary>
public sealed class ListField(
    string name,
    Func<IReadOnlyList<ListFieldItem>> items,
    int perPage,
    Action<string>? chosen
) : TolvaField(name)
{
    const float PageWidth = 90;

    IReadOnlyList<ListFieldItem> _items = [];
    Slot[] _slots = [];
    Element? _pager;
    Label? _pageNumber;

    /// <summary>Index of the visible page. The first page is 0.</summary>
    public int PageIndex { get; private set; }

    public int PageCount => Math.Max(1, (_items.Count + PageSize - 1) / PageSize);

    int PageSize => Math.Max(1, _slots.Length);

    /// <summary>Chooses the item with this id. Returns false if the id is null or no item has it.</summary>
    public override bool TrySimulateInput(string? value = null)
    {
        var item = items().FirstOrDefault(item => TolvaDebugger.MatchesName(item.Id, value ?? ""));
        if (item is null || chosen is null)
            return false;
        chosen(item.Id);
        return true;
    }

    /// <summary>Moves forward or back by this number of pages, but not beyond the first or last page.</summary>
    public void ChangePage(int offset)
    {
        PageIndex = Math.Clamp(PageIndex + offset, 0, PageCount - 1);
        Refresh();
    }

    protected internal override Element RuntimeDraw(UiKit kit)
    {
        _items = items();
        var size = perPage < 1 ? _items.Count : perPage;
        _slots = [.. Enumerable.Range(0, size).Select(_ => new Slot(kit, chosen))];
        _pageNumber = kit.PlainText("0", TextStyles.Strong, PageWidth);
        _pager = BetweenStepButtons(kit, _pageNumber, ChangePage);
        var column = kit.Column([MakeRow(kit, _pager), .. _slots.Select(slot => slot.Row)]);
        Refresh();
        return column;
    }

    protected internal override void Refresh()
    {
        _items = items();
        PageIndex = Math.Min(PageIndex, PageCount - 1);
        _pager?.Object.IsActive = PageCount > 1;
        _pageNumber?.Text = $"{PageIndex}";
        for (var i = 0; i < _slots.Length; i++)
            _slots[i].Show(_items.ElementAtOrDefault(PageIndex * PageSize + i));
    }

    /// <summary>Row of the list that shows one item of the visible page.</summary>
    sealed class Slot
    {
        const float PictureSize = 76;
        const float TitleWidth = 400;
        const float SubtitleWidth = 260;

        readonly Label _title;
        readonly Label _subtitle;
        readonly Image _picture;
        ListFieldItem? _item;

        public Slot(UiKit kit, Action<string>? chosen)
        {
            var start = TextStyles.Strong with { Size = 34, Align = TextAlign.Left };
            _picture = kit.Icon(Icons.Coin, PictureSize);
            _title = kit.PlainText("", start, TitleWidth);
            _subtitle = kit.PlainText("", start with { Weight = FontWeight.Bold }, SubtitleWidth);
            Row = kit.Row(_picture, _title, _subtitle);
            if (chosen is not null)
                Row.Add(
                    kit.IconButton(
                        "Choose",
                        Icons.CheckMark,
                        Palette.PlayerBlue,
                        () => chosen(_item!.Id),
                        PictureSize
                    )
                );
        }

        public StackPanel Row { get; }

        public void Show(ListFieldItem? item)
        {
            _item = item;
            Row.Object.IsActive = item is not null;
            if (item is null)
                return;
            _title.Text = item.Title == "" ? "---" : item.Title;
            _subtitle.Text = item.Subtitle == "" ? "--" : item.Subtitle;
            _picture.Object.IsActive = item.Image is not null;
            if (item.Image is { } image)
                _picture.Picture = image();
        }
    }
}
