namespace Tolva2.Ui;

/// <summary>
/// The controls of the game. A view is one nested call that says what stands where and who answers:
/// <code>
/// kit.Card(
///     width: 860,
///     kit.Headline("Revive"),
///     view.Heart = kit.Ring(size: 320, colour: Palette.Danger),
///     kit.Row(
///         kit.Button("Gems", Palette.Go, view.TryToRevive).With(view.Price = kit.Amount()),
///         kit.Button("Free", Palette.Gain, view.ReviveForFree)
///     ),
///     kit.NoThanks(view.Decline)
/// )
/// </code>
/// <para>
/// Sizes are in units of the canvas, which has 1080 x 1920. Rows, columns and cards take the size of what they hold; all else
/// keeps the size that it is given, and texts become smaller where they would not fit.
/// </para>
/// <para>
/// Parts that hang on corners instead of standing in a row go into <see cref="ElementLayout.Layers"/>, each with its At or On.
/// </para>
/// <para>
/// Some languages are read from the right. A list entry with a picture and words about it turns around there if it asks for
/// <see cref="ElementLayout.FollowTextDirection"/>, and its words stand at <see cref="TextAlign.Start"/>.
/// </para>
/// <para>
/// Most windows are wide. A screen about one picture is made with <see cref="SplitView(Element, float, ReadOnlySpan{Element})"/>,
/// a screen of some equal things with <see cref="ResponsiveGrid(Insets, ReadOnlySpan{Element})"/>, one of very many with <see
/// cref="CardGrid{T}"/>: all use the width by themselves. A <see cref="BackButton"/> leads back from them. What belongs into the
/// corners of the window hangs in a <see cref="WindowEdgeFrame"/>, and what stands in the middle of a show or a match in <see
/// cref="ElementLayout.ScalingLayers"/>: both make it larger. Popups grow by themselves.
/// </para>
/// <para>
/// The first argument of a control is its term in data/texts, or a plain name where it shows no words. Scripts and tests find
/// the control by it: "tap Revive".
/// </para>
/// <para>
/// Colours come from <see cref="Palette"/>, lettering from <see cref="TextStyles"/>, small pictures from <see cref="Icons"/>. One
/// button of a view is the loud one and wears <see cref="Palette.Amber"/>. Controls change by what is said to them (Show, SetShare,
/// FillTo), never by new pictures from outside.
/// </para>
/// <para>
/// What is more than can be seen at once stands on the pages of a <see cref="Pager(float, float, ReadOnlySpan{Element})"/>, which
/// <see cref="Tabs"/> or <see cref="PagerControls"/> turn. One thing flies to another with
/// <see cref="ElementTweens.FlyTo"/>, many with <see cref="FlyingPictures"/>.
/// </para>
/// <para>
/// See all of it: <c>dotnet run --project tests/Tolva2.Stage -- --scene Kit --window --do "wait 0.1; shot kit.png"</c>.
/// A pull to the left or the dots at the foot lead to its other pages, <c>--scene Map</c> to the map.
/// </para>
/// </summary>
public sealed partial class UiKit
{
    const float PopupWidth = 900;
    const float MaxPopupScale = 1.35f;
    const float CardCorner = 56;
    const float HeaderHeight = 150;
    const float CardSpacing = 36;
    const float LabelledRowHeight = 92;

    static readonly Colour LineColour = "#DFE6F3";

    Colour _popupColour = Palette.PlayerBlue;

    /// <summary>For popups that have a newer look, where that is wanted.</summary>
    public UiKit WithReskinnedPopups =>
        FeatureManager.Configuration.ReskinnedPopups.IsEnabled
            ? new() { _popupColour = "#A65BFF" }
            : this;

    /// <summary>
    /// A screen of a picture and of parts that hang around it; in a wide window these stand beside it, and it grows.
    /// </summary>
    /// <param name="pictureY">Of the picture above the middle, where it stands among the parts.</param>
    public SplitView SplitView(
        Element picture,
        float pictureY,
        params ReadOnlySpan<Element> children
    ) => Ui.SplitView.Make(picture, pictureY, this.Layers(children));

    /// <summary>Equal parts that use the whole width of a window, and scroll where they are too many.</summary>
    /// <param name="margin">What stands above and below them, and how near they come to the sides.</param>
    public ResponsiveGrid ResponsiveGrid(Insets margin, params ReadOnlySpan<Element> children) =>
        Ui.ResponsiveGrid.Make(margin, children);

    /// <summary>
    /// Cards in as many columns as the window has room for; only those that are seen exist. Then <c>grid.Show(count)</c>.
    /// </summary>
    /// <param name="margin">What stands above and below them, and how near they come to the sides.</param>
    /// <param name="cardSize">The size of one.</param>
    /// <param name="makeCard">Builds an empty card.</param>
    /// <param name="fillCard">Shows what belongs to an index, whatever the card showed before.</param>
    public CardGrid CardGrid<T>(
        Insets margin,
        Vector2 cardSize,
        Func<T> makeCard,
        Action<T, int> fillCard
    )
        where T : Element => Ui.CardGrid.Make(margin, cardSize, makeCard, fillCard);

    /// <summary>Shows at the right side of a list where it stands, while it moves.</summary>
    public ScrollBar ScrollBar(ScrollView list) => Ui.ScrollBar.Make(list);

    /// <summary>A white card; its parts stand below each other.</summary>
    public Element Card(float width, params ReadOnlySpan<Element> children) =>
        Fill(
            EmptyCard(width, ControlPictures.Panel(Colour.White, CardCorner), topPadding: 56),
            children
        );

    /// <summary>A card with its name on top, and a way out.</summary>
    public Element Popup(string title, Action? close, params ReadOnlySpan<Element> children) =>
        Popup(PopupTitle(title), close, children);

    /// <summary>The name of a popup that is known only when it opens.</summary>
    public Label PopupTitle(string translationKey) =>
        Text(
            translationKey,
            TextStyles.On(_popupColour, 72) with
            {
                InCapitals = true,
            },
            PopupWidth - 240,
            HeaderHeight
        );

    /// <inheritdoc cref="Popup(string, Action?, ReadOnlySpan{Element})"/>
    public Element Popup(Label title, Action? close, params ReadOnlySpan<Element> children)
    {
        var look = ControlPictures.Popup(_popupColour, CardCorner, HeaderHeight);
        var card = EmptyCard(PopupWidth, look, topPadding: HeaderHeight + CardSpacing);
        title.IgnoresLayout = true;
        card.Add(title.At(ElementLayout.Top));
        Fill(card, children);
        if (close is null)
            return card;
        var cross = IconButton("Close", Icons.Cross, Palette.Danger, close, 90);
        cross.IgnoresLayout = true;
        card.Add(cross.On(ElementLayout.TopRight, -50, -22));
        return card;
    }

    /// <summary>
    /// A white bar; its parts stand beside each other as one reads, and one that fills the rest takes it.
    /// </summary>
    public StackPanel HorizontalPanel(float width, params ReadOnlySpan<Element> children)
    {
        var panel = EmptyStack(isHorizontal: true, 24);
        panel.ResizesToChildren = (false, true);
        panel.Padding = new(32, 24, 32, 24 + ControlPictures.PanelDepth);
        panel.SetSize(new(width, 0));
        Back(panel, ControlPictures.Panel(Colour.White, 40));
        return Fill(panel, children).FollowTextDirection();
    }

    public StackPanel Row(params ReadOnlySpan<Element> children) =>
        Fill(EmptyStack(isHorizontal: true, 30), children);

    public StackPanel Column(params ReadOnlySpan<Element> children) =>
        Fill(EmptyStack(isHorizontal: false, 24), children);

    /// <summary>Equal cells in rows.</summary>
    public Grid Grid(int columns, Vector2 cellSize, params ReadOnlySpan<Element> children)
    {
        var grid = Element.New<Grid>("Grid");
        (grid.Columns, grid.CellSize) = (columns, cellSize);
        return Fill(grid, children);
    }

    /// <summary>A window onto a column or grid that may be longer than the screen.</summary>
    public ScrollView ScrollView(float width, float height, Element content)
    {
        var view = Element.New<ScrollView>("Scroll");
        view.SetSize(new(width, height));
        view.SetContent(content);
        return view;
    }

    /// <summary>A line of a card: its name where reading starts, what can be done at the other end.</summary>
    public Element LabelledRow(string translationKey, Element control, float width = 780) =>
        LabelledRow(
            Text(translationKey, TextStyles.Strong with { Size = 44 }, 100),
            control,
            width
        );

    /// <inheritdoc cref="LabelledRow(string, Element, float)"/>
    public Element LabelledRow(Label label, Element control, float width)
    {
        label.Style = label.Style with { Align = TextAlign.Start };
        label.FillsRemainingSpace = true;
        var entry = Fill(EmptyStack(isHorizontal: true, 20), [label, control])
            .FollowTextDirection();
        entry.ResizesToChildren = (false, false);
        entry.SetSize(new(width, LabelledRowHeight));
        var line = AddChildOutsideLayout<Image>(entry, "Line");
        line.Picture = ControlPictures.RoundedBox(LineColour, 2);
        line.Anchors = (Vector2.Zero, Vector2.UnitX);
        line.SetSize(new(width, 4));
        line.AnchoredPosition = new(0, -CardSpacing / 2);
        return entry;
    }

    public Label Headline(string translationKey, float width = 900) =>
        Text(translationKey, TextStyles.Headline, width, 120);

    /// <summary>A text in a style, in a rectangle of its own size or of the one that is given.</summary>
    public Label Text(string translationKey, TextStyle style, float width = 0, float height = 0)
    {
        var label = Element.New<Label>(translationKey);
        label.Style = style;
        label.TranslationKey = translationKey;
        label.ResizesToText = width == 0;
        label.SetSize(new(width, height == 0 ? style.Size * 1.3f : height));
        if (InputDeviceText.HasInputDeviceVariants(translationKey))
            label.Object.Add(new InputDeviceText());
        return label;
    }

    /// <summary>Some sentences; the height follows from the lines.</summary>
    public Label Paragraph(string translationKey, float width = 760)
    {
        var label = Text(translationKey, TextStyles.BodyText, width);
        label.ResizesHeightToText = true;
        return label;
    }

    /// <summary>A text that is no term, such as a number or a name.</summary>
    public Label PlainText(string text, TextStyle style, float width = 0)
    {
        var label = Text("", style, width);
        label.Text = text;
        label.ParsesMarkup = false;
        return label;
    }

    public Image Icon(Picture picture, float size)
    {
        var image = Element.New<Image>(picture.Name);
        image.Picture = picture;
        image.SetSize(new(size));
        return image;
    }

    /// <summary>
    /// Dims what lies below and keeps the pointer from it; a click beside the card goes to the answer. A wide window shows the card
    /// larger, as far as that is high enough; a show that fills the window grows by itself.
    /// </summary>
    public Element WithBackdrop(Element card, Action? clickOutside = null)
    {
        var shade = Element.New<PopupBackdrop>("Shade");
        shade.Click += clickOutside;
        var frame = Element.New<UnclippedCanvasElement>("Growing");
        if (card is not FullWidthElement)
            frame.Object.Add(
                new WideWindowScaler { MaxScale = MaxPopupScale, ElementToFit = card }
            );
        frame.Add(card);
        shade.Add(frame);
        return shade;
    }

    static StackPanel EmptyCard(float width, Picture background, float topPadding)
    {
        var card = EmptyStack(isHorizontal: false, CardSpacing);
        card.Object.Name = "Card";
        card.ResizesToChildren = (false, true);
        card.Padding = new(48, topPadding, 48, 64);
        card.SetSize(new(width, 0));
        card.IsPointerTarget = true;
        Back(card, background);
        return card;
    }

    static StackPanel EmptyStack(bool isHorizontal, float spacing)
    {
        var stack = Element.New<StackPanel>(isHorizontal ? "Row" : "Column");
        (stack.IsHorizontal, stack.Spacing) = (isHorizontal, spacing);
        return stack;
    }

    static T Fill<T>(T parent, ReadOnlySpan<Element> children)
        where T : Element
    {
        foreach (var part in children)
            parent.Add(part);
        return parent;
    }

    /// <summary>A part that the layout of its holder leaves alone.</summary>
    static T AddChildOutsideLayout<T>(Element parent, string name)
        where T : Element, new()
    {
        var part = Element.New<T>(name);
        part.IgnoresLayout = true;
        parent.Add(part);
        return part;
    }

    /// <summary>Puts a picture behind everything in the element.</summary>
    static Image Back(Element element, Picture picture, float margin = 0)
    {
        var back = AddChildOutsideLayout<Image>(element, "Back");
        back.Picture = picture;
        back.FillParent(margin);
        return back;
    }
}
