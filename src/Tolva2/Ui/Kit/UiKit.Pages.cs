namespace Tolva2.Ui;

/// <summary>What holds more than can be seen at once: tabs, and pages that are turned.</summary>
public sealed partial class UiKit
{
    /// <summary>The way back from a screen, which stands in the same place on all of them.</summary>
    /// <param name="bottomOffset">Where it stands in a tall window; without that in the corner, as in a wide one.</param>
    public BackButton BackButton(Action click, Vector2? bottomOffset = null) =>
        Ui.BackButton.Make(this, click, bottomOffset);

    /// <summary>Tabs in a row, the first one open. See <see cref="TabBar.SetPages(Pager)"/> for what they open.</summary>
    public TabBar Tabs(
        ReadOnlySpan<string> translationKeys,
        int initialTab = 0,
        Action<int>? activated = null,
        float width = 984
    )
    {
        var bar = TabBar.Make(this, translationKeys, initialTab, width);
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
            PageDots.Make(pager),
            IconButton("NextPage", Icons.Next, Palette.PlayerBlue, () => pager.TurnByPages(1), 84)
        );
        row.Object.Name = "PagerControls";
        return row;
    }

    /// <summary>Ranks or levels as pips of one colour.</summary>
    public Steps Steps(int count, Colour colour, float width = 60, float height = 26) =>
        Ui.Steps.Make(
            count,
            ControlPictures.Pill(Colour.White, height),
            new(width, height),
            colour
        );

    /// <summary>Things to collect, such as keys.</summary>
    public Steps Steps(int count, Picture icon, float size = 80) =>
        Ui.Steps.Make(count, icon, new(size), Colour.White);

    /// <summary>A headline on a band of two colours, with a light that passes.</summary>
    public TitleBand TitleBand(
        string translationKey,
        Colour left,
        Colour right,
        float width = 860
    ) => TitleBand<TitleBand>(translationKey, left, right, width);

    /// <inheritdoc cref="TitleBand(string, Colour, Colour, float)"/>
    public T TitleBand<T>(string translationKey, Colour left, Colour right, float width = 860)
        where T : TitleBand, new() =>
        Ui.TitleBand.Make<T>(
            Text(translationKey, TextStyles.On(left, 54), width - 80, 90),
            new(width, 110),
            left,
            right
        );

    /// <summary>Labels of one row get the same size of letters.</summary>
    public T SyncFontSizes<T>(T parent)
        where T : Element
    {
        parent.Object.Add(
            new FontsizeSynchronizer([.. parent.Object.GetAll<Label>(includeInactive: true)])
        );
        return parent;
    }
}
