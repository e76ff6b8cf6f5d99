using Tolva2.Presentation;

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
        var bar = TabBar.Make(this, terms, chosen, width);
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
        pager.Turned += static _ => Feedback.Play("ScreenSwipe");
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

    /// <summary>Ranks or levels as pips of one colour.</summary>
    public Steps Steps(int count, Colour colour, float width = 60, float height = 26) =>
        Ui.Steps.Make(count, Surface.Pill(Colour.White, height), new(width, height), colour);

    /// <summary>Things to collect, such as keys.</summary>
    public Steps Steps(int count, Picture icon, float size = 80) =>
        Ui.Steps.Make(count, icon, new(size), Colour.White);

    /// <summary>A bar that unfolds its content.</summary>
    public Foldout Foldout(string term, Element content, float width = 860)
    {
        var head = Element.New<Button>(term);
        head.SetSize(new(width, 110));
        Back(head, Surface.Panel(Colour.White, 36));
        var fromRight = Fonts.ReadsFromRight;
        var arrow = Icon(fromRight ? Icons.Back : Icons.Next, 56);
        arrow.Tint = Palette.You;
        head.Add(
            arrow.On(new(fromRight ? 1 : 0, 0.5f), fromRight ? -60 : 60, Surface.PanelSide / 2)
        );
        var style = Lettering.Strong with { Align = fromRight ? TextAlign.Right : TextAlign.Left };
        head.Add(
            Text(term, style, width - 150, 90)
                .On(Placing.Middle, fromRight ? -45 : 45, Surface.PanelSide / 2)
        );
        head.Object.Add(new UIButtonView { IsScaled = false });
        return Ui.Foldout.Make(head, arrow, content);
    }

    /// <summary>A headline on a band of two colours, with a light that passes.</summary>
    public HeaderBand Header(string term, Colour left, Colour right, float width = 860) =>
        Header<HeaderBand>(term, left, right, width);

    /// <inheritdoc cref="Header(string, Colour, Colour, float)"/>
    public T Header<T>(string term, Colour left, Colour right, float width = 860)
        where T : HeaderBand, new() =>
        HeaderBand.Make<T>(
            Text(term, Lettering.On(left, 54), width - 80, 90),
            new(width, 110),
            left,
            right
        );

    /// <summary>Labels of one row get the same size of letters.</summary>
    public T SameLetters<T>(T holder)
        where T : Element
    {
        holder.Object.Add(
            new FontsizeSynchronizer([.. holder.Object.GetAll<Label>(inactive: true)])
        );
        return holder;
    }
}
