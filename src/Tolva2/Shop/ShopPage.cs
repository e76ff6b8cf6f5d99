using Tolva2.Ui;

namespace Tolva2.Shop;

/// <summary>
/// Arranges the sections of the shop on a page that scrolls: below each other in a tall window, and in rows in a wide one. There,
/// a section with a large slot fills the view, with two others beside it.
/// </summary>
sealed class ShopPage : FullWidthElement
{
    const float Gap = 36;

    /// <summary>Space around the sections for their shadows, which the view would cut off otherwise.</summary>
    const float ShadowPadding = 24;

    const float MinSectionWidth = 900;

    /// <summary>Height of a section with a large slot. In a wide window, the titles of the next row are visible below it.</summary>
    const float LargeSectionHeight = 1270;

    /// <summary>Width of a section with a large slot in a wide window, as a fraction of the page's width.</summary>
    const float LargeSectionWidth = 0.56f;

    /// <summary>Space for the header and the nav bar.</summary>
    static readonly Insets Margin = new(30, 190, 30, NavBarController.ReservedHeight);

    readonly ShopSection[] _sections;
    readonly ScrollView _view;
    readonly Element _content;

    public ShopPage(ShopSection[] sections)
        : base("Page")
    {
        _sections = sections;
        _content = new Element("Sections");
        foreach (var section in sections)
            _content.Add(section);
        Add(_view = new ScrollView("Scroll"));
        _view.SetContent(_content);
        OnResized();
    }

    /// <summary>Scrolls until the section is in the middle of the view, or as close to the middle as possible.</summary>
    public void ScrollTo(ShopSection section, float seconds) => _view.CentreOn(section, seconds);

    /// <summary>Arranges the sections again. Call this method after sections were activated or deactivated.</summary>
    public void Refresh() => OnResized();

    protected override void OnResized()
    {
        if (_view is null)
            return;
        var width = Math.Min(Width - Margin.Left - Margin.Right, ResponsiveGrid.MaxPageWidth);
        var maxColumns = Math.Max(1, (int)((width + Gap) / (MinSectionWidth + Gap)));
        ReadOnlySpan<ShopSection> sections =
        [
            .. _sections.Where(section => section.Object.IsActive),
        ];
        var y = ShadowPadding;
        var (largeWidth, otherWidth) = (0f, 0f);
        if (
            maxColumns > 1
            && sections is [{ LargeSlotHeight: > 0 } large, var upper, var lower, ..]
        )
        {
            largeWidth = width * LargeSectionWidth;
            otherWidth = width - largeWidth - Gap;
            var x = largeWidth + Gap;
            var otherHeight = (LargeSectionHeight - Gap) / 2;
            Place(large, 0, y, new(largeWidth, LargeSectionHeight));
            Place(upper, x, y, new(otherWidth, otherHeight));
            Place(lower, x, y + otherHeight + Gap, new(otherWidth, otherHeight));
            y += LargeSectionHeight + Gap;
            sections = sections[3..];
        }
        for (var rows = (sections.Length + maxColumns - 1) / maxColumns; rows > 0; rows--)
        {
            var columns = (sections.Length + rows - 1) / rows;
            var size = new Vector2(
                (width + Gap) / columns - Gap,
                sections[0].LargeSlotHeight > 0 ? LargeSectionHeight : ShopSection.SectionSize.Y
            );
            if (columns == 2 && largeWidth > 0)
            {
                // The gap is below the one beside the large section.
                Place(sections[0], 0, y, size with { X = largeWidth });
                Place(sections[1], largeWidth + Gap, y, size with { X = otherWidth });
            }
            else
                for (var i = 0; i < columns; i++)
                    Place(sections[i], i * (size.X + Gap), y, size);
            y += size.Y + Gap;
            sections = sections[columns..];
        }
        _content.SetSize(new(width + 2 * ShadowPadding, y - Gap + ShadowPadding));
        var viewHeight = Height - Margin.Top - Margin.Bottom + 2 * ShadowPadding;
        _view.SetSize(new(_content.Width, Math.Min(_content.Height, viewHeight)));
        _view.AnchorToParent(new(0.5f, 1), new(0, ShadowPadding - Margin.Top));
    }

    static void Place(ShopSection section, float x, float y, Vector2 size)
    {
        section.SetSize(size);
        section.On(ElementLayout.TopLeft, ShadowPadding + x + size.X / 2, -y - size.Y / 2);
    }
}
