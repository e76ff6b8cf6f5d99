namespace Tolva2.Ui;

/// <summary>What holds more than can be seen at once: tabs, and pages that are turned.</summary>
public sealed partial class Kit
{
    /// <summary>Tabs in a row, the first one open. See <see cref="TabBar.SetPages(Pager)"/> for what they open.</summary>
    public TabBar Tabs(
        ReadOnlySpan<string> terms,
        int chosen = 0,
        Action<int>? activated = null,
        float width = 984
    )
    {
        const float height = 104;
        const float margin = 4;
        var size = new Vector2((width - margin * 2) / terms.Length, height - margin * 2);
        var bar = TabBar.Make(this, terms, chosen, size);
        bar.SetSize(new(width, height));
        Back(bar, Surface.Pill(Palette.Ink.WithAlpha(0.35f), height));
        bar.TabActivated += activated;
        return bar;
    }

    /// <summary>Pages side by side, of which one is seen.</summary>
    public Pager Pager(float width, float height, params ReadOnlySpan<Element> pages)
    {
        var pager = Element.New<Pager>("Pager");
        pager.SetSize(new(width, height));
        foreach (var page in pages)
            pager.AddPage(page);
        return pager;
    }

    /// <summary>A row below a pager: arrows back and on, and between them a dot for each page.</summary>
    public Stack PagerControls(Pager pager)
    {
        var row = Row(
            IconButton("PreviousPage", Icons.Back, Palette.You, () => pager.TurnBy(-1), 84),
            PageDots.Make(pager),
            IconButton("NextPage", Icons.Next, Palette.You, () => pager.TurnBy(1), 84)
        );
        row.Object.Name = "PagerControls";
        return row;
    }
}
