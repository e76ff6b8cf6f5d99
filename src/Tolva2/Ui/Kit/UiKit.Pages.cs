namespace Tolva2.Ui;

/// <summary>The part of the kit with tabs, pages, titles, and rows of steps.</summary>
public sealed partial class UiKit
{
    /// <summary>Makes the button that leaves a screen.</summary>
    /// <param name="bottomOffset">Offset from the bottom centre in a tall window, or null for the upper right corner.</param>
    public BackButton BackButton(Action click, Vector2? bottomOffset = null) =>
        new(this, click, bottomOffset);

    /// <summary>Makes a row of tabs. Call <see cref="TabBar.SetPages(Pager)"/> to connect them with pages.</summary>
    public TabBar Tabs(ReadOnlySpan<string> translationKeys, Action<int>? activated = null)
    {
        var bar = new TabBar(this, translationKeys);
        bar.TabActivated += activated;
        return bar;
    }

    /// <summary>Makes a pager, which shows one page at a time. The player drags to turn the pages.</summary>
    public Pager Pager(float width, float height, params ReadOnlySpan<Element> pages)
    {
        var pager = new Pager("Pager");
        pager.SetSize(new(width, height));
        foreach (var page in pages)
            pager.AddPage(page);
        return pager;
    }

    /// <summary>Makes the controls below a pager: a dot for each page, between two arrow buttons.</summary>
    public StackPanel PagerControls(Pager pager)
    {
        var row = Row(
            IconButton(
                "PreviousPage",
                Icons.Back,
                Palette.PlayerBlue,
                () => pager.TurnByPages(-1),
                84
            ),
            new PageDots(pager),
            IconButton("NextPage", Icons.Next, Palette.PlayerBlue, () => pager.TurnByPages(1), 84)
        );
        row.Object.Name = "PagerControls";
        return row;
    }

    /// <summary>Makes a row of small bars that shows how many steps are reached, for example of an upgrade.</summary>
    public Steps Steps(int count, Colour colour, float width = 60, float height = 26) =>
        new(count, ControlPictures.Pill(Colour.White, height), new(width, height), colour);

    /// <summary>Makes a row of icons that shows how many of them the player has, such as stars or keys.</summary>
    public Steps Steps(int count, Picture icon, float size = 80) =>
        new(count, icon, new(size), Colour.White);

    /// <summary>Makes a title on a band whose colour changes from left to right.</summary>
    public TitleBand TitleBand(string translationKey, Colour left, Colour right) =>
        new(this, translationKey, left, right, width: 860);

    /// <summary>Gives all labels in an element the font size of the one that had to shrink most.</summary>
    public T SyncFontSizes<T>(T parent)
        where T : Element
    {
        parent.Object.Add(
            new FontsizeSynchronizer([.. parent.Object.GetAll<Label>(includeInactive: true)])
        );
        return parent;
    }
}
