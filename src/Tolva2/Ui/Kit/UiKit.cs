namespace Tolva2.Ui;

/// <summary>
/// Makes the controls of the game, which share one look. A whole view can be built in one nested call:
/// <code>
/// kit.Card(
///     width: 860,
///     kit.Headline("Revive"),
///     view.Heart = kit.ProgressRing(size: 320, Palette.Danger),
///     kit.Row(
///         kit.PriceButton("Gems", view.Price, view.ReviveForGems),
///         kit.Button("Free", Palette.Amber, view.ReviveForFree)
///     ),
///     kit.NoThanks(view.Decline)
/// )
/// </code>
/// <para>
/// Sizes are in canvas units; the canvas is 1080 units wide and 1920 high. Rows, columns and cards adapt to the size of their
/// children. All other elements keep the size that they are given, and their texts shrink to fit.
/// </para>
/// <para>
/// Elements that belong to an edge or corner instead of a row are children of <see cref="ElementLayout.Layers"/>.
/// <see cref="ElementLayout.At"/> and <see cref="ElementLayout.On"/> place them there.
/// </para>
/// <para>
/// Some languages are written from right to left. <see cref="ElementLayout.FollowTextDirection"/> reverses a row for them, and
/// <see cref="TextAlign.Start"/> aligns its texts on the correct side.
/// </para>
/// <para>
/// Most windows are wider than the canvas. Four kinds of screens adapt to that:
/// <see cref="SplitView(Element, float, ReadOnlySpan{Element})"/> for one large picture, <see cref="ListScreen"/> for a list,
/// <see cref="ResponsiveGrid(Insets, ReadOnlySpan{Element})"/> for a few equal elements, and <see cref="CardGrid{T}"/> for many.
/// Buttons for the corners of the window are children of a <see cref="WindowEdgeFrame"/>. That frame and
/// <see cref="ElementLayout.ScalingLayers"/> enlarge their children in a wide window. Popups do so by themselves.
/// </para>
/// <para>
/// The first argument of a control is the translation key of its text (see data/texts), or just a name if it has no text. Scripts
/// and tests find the control by this name: "tap Revive".
/// </para>
/// <para>
/// Colours come from <see cref="Palette"/>, text styles from <see cref="TextStyles"/>, and icons from <see cref="Icons"/>. The
/// main button of a view is <see cref="Palette.Amber"/>, but a button with a price has the colour that
/// <see cref="GetPriceColour"/> returns. To change a control later, call its methods, such as Show or FillTo,
/// instead of replacing its pictures.
/// </para>
/// <para>
/// Content that does not fit on the screen can be divided into the pages of a
/// <see cref="Pager(float, float, ReadOnlySpan{Element})"/>, which the player turns with <see cref="Tabs"/> or
/// <see cref="PagerControls"/>. <see cref="ElementTweens.FlyTo"/> makes an element fly to another one, and
/// <see cref="FlyingPictures"/> does so with many small pictures.
/// </para>
/// <para>
/// To see all controls, run <c>dotnet run --project tests/Tolva2.Stage -- --scene UiKit --window --do "wait 0.1; screenshot kit.png"</c>.
/// </para>
/// </summary>
public sealed partial class UiKit
{
    /// <summary>Width of the contents of a popup.</summary>
    public const float PopupContentWidth = 804;

    const float PopupWidth = 900;
    const float MaxPopupScale = 1.45f;
    const float CardCorner = 56;
    const float CardSpacing = 36;
    const float LabelledRowHeight = 92;

    /// <summary>Height of the coloured plate with the title of a popup, including its side.</summary>
    const float TitlePlateHeight = 152;

    /// <summary>How far the title plate rises above the card.</summary>
    const float TitlePlateRise = 30;

    static readonly Colour LineColour = "#CFDBF6";

    /// <summary>Colour of the title plate of popups that this kit makes.</summary>
    public Colour PopupColour { get; init; } = PopupColours.Message;

    /// <summary>Makes a screen with a picture and details about it. In a wide window, they are side by side.</summary>
    /// <param name="pictureY">Height of the picture's middle above the middle of the window, if the window is tall.</param>
    public SplitView SplitView(
        Element picture,
        float pictureY,
        params ReadOnlySpan<Element> children
    ) => new(picture, pictureY, this.Layers(children));

    /// <summary>Makes a screen with a header and a list below it, which fills the rest of the window's height.</summary>
    public WindowEdgeFrame ListScreen(float width, Element header, Element list)
    {
        list.Width = width;
        list.FillsRemainingSpace = true;
        var column = Column(header, list);
        column.ResizesToChildren = (false, false);
        // With these numbers, the column begins just below the balances in a tall window and in a wide one.
        column.FillParent(new(0, 190, 0, 0));
        return WindowEdgeFrame.MakeForMenu(topBarHeight: 60, column);
    }

    /// <summary>Makes a grid of equal elements that adapts its columns to the window, and scrolls if necessary.</summary>
    /// <param name="margin">Free space around the grid, for example for the nav bar below it.</param>
    public ResponsiveGrid ResponsiveGrid(Insets margin, params ReadOnlySpan<Element> children) =>
        new(margin, children);

    /// <summary>Makes a scrollable grid for any number of cards. Call <see cref="Ui.CardGrid.Show"/> to set the number.</summary>
    /// <param name="margin">Free space around the grid, for example for the nav bar below it.</param>
    /// <param name="cardSize">Size of a card before cards are enlarged in a wide window.</param>
    /// <param name="makeCard">Creates a card that shows nothing yet.</param>
    /// <param name="fillCard">Shows the data with this index on a card, which may have shown other data before.</param>
    public CardGrid CardGrid<T>(
        Insets margin,
        Vector2 cardSize,
        Func<T> makeCard,
        Action<T, int> fillCard
    )
        where T : Element =>
        new(margin, cardSize, makeCard, (card, index) => fillCard((T)card, index));

    /// <summary>Adds a scroll bar to the right edge of a list. It is visible only while the list moves.</summary>
    public ScrollBar ScrollBar(ScrollView list) => list.Add(new ScrollBar(list));

    /// <summary>Makes a white card with the children in a column.</summary>
    public StackPanel Card(float width, params ReadOnlySpan<Element> children)
    {
        var card = MakeEmptyStackPanel(isHorizontal: false, CardSpacing);
        card.Object.Name = "Card";
        card.ResizesToChildren = (false, true);
        card.IsPointerTarget = true;
        card.Padding = new(48, 56, 48, 60);
        card.SetSize(new(width, 0));
        card.AddBackground(ControlPictures.ThickPanel(Colour.White, CardCorner));
        return Fill(card, children);
    }

    /// <summary>Makes a card with a title, and with a button to close it unless <paramref name="close"/> is null.</summary>
    public StackPanel Popup(string title, Action? close, params ReadOnlySpan<Element> children) =>
        Popup(PopupTitle(title), close, children);

    /// <inheritdoc cref="Popup(string, Action?, ReadOnlySpan{Element})"/>
    public StackPanel Popup(Label title, Action? close, params ReadOnlySpan<Element> children) =>
        Popup(PopupTitlePlate(title), close, children);

    /// <inheritdoc cref="Popup(string, Action?, ReadOnlySpan{Element})"/>
    public StackPanel Popup(Image titlePlate, Action? close, params ReadOnlySpan<Element> children)
    {
        var card = Card(PopupWidth);
        card.Padding = card.Padding with { Top = TitlePlateHeight - TitlePlateRise + 40 };
        card.Add(titlePlate);
        if (close is not null)
        {
            var closeButton = IconButton("Close", Icons.Cross, Palette.Danger, close, 90);
            closeButton.IgnoresLayout = true;
            card.Add(closeButton.On(ElementLayout.TopRight, -14, -2));
        }
        return Fill(card, children);
    }

    /// <summary>Makes the title of a popup, for callers that change its text when the popup opens.</summary>
    public Label PopupTitle(string translationKey) =>
        Text(translationKey, TextStyles.PopupTitle, PopupWidth - 220, 120);

    /// <summary>Puts the title of a popup on its plate, for callers that tint the plate when the popup opens.</summary>
    public Image PopupTitlePlate(Label title)
    {
        var plate = new Image("Title") { IgnoresLayout = true };
        plate.Picture = ControlPictures.ThickPanel(PopupColour, 42);
        plate.SetSize(new(PopupWidth + 40, TitlePlateHeight));
        plate.Add(title.On(ElementLayout.Middle, y: ControlPictures.ThickPanelDepth / 2));
        return plate.At(ElementLayout.Top, y: TitlePlateRise);
    }

    /// <summary>Puts a picture on a coloured ground that is as wide as the contents of a popup.</summary>
    /// <param name="ground">Colour of the ground, or null for a pale shade of the popup's colour.</param>
    public Element PopupPicture(Element content, Colour? ground = null)
    {
        var picture = MakeEmptyStackPanel(isHorizontal: false, spacing: 0);
        picture.ResizesToChildren = (false, true);
        picture.Padding = 26;
        picture.SetSize(new(PopupContentWidth, 0));
        picture.AddBackground(ControlPictures.RoundedBox(ground ?? PopupColour.Lighter(0.66f), 40));
        return Fill(picture, [content]);
    }

    /// <summary>Makes a white panel with the children in a row. In Arabic, for example, the row starts on the right.</summary>
    public StackPanel HorizontalPanel(float width, params ReadOnlySpan<Element> children)
    {
        var panel = MakeEmptyStackPanel(isHorizontal: true, 24);
        panel.ResizesToChildren = (false, true);
        panel.Padding = new(32, 24, 32, 24 + ControlPictures.PanelDepth);
        panel.SetSize(new(width, 0));
        panel.AddBackground(ControlPictures.Panel(Colour.White, 40));
        return Fill(panel, children).FollowTextDirection();
    }

    public StackPanel Row(params ReadOnlySpan<Element> children) =>
        Fill(MakeEmptyStackPanel(isHorizontal: true, 30), children);

    public StackPanel Column(params ReadOnlySpan<Element> children) =>
        Fill(MakeEmptyStackPanel(isHorizontal: false, 24), children);

    /// <summary>Makes a grid of equal cells, which is filled row by row.</summary>
    public Grid Grid(int columns, Vector2 cellSize, params ReadOnlySpan<Element> children)
    {
        var grid = new Grid("Grid");
        grid.Columns = columns;
        grid.CellSize = cellSize;
        return Fill(grid, children);
    }

    /// <summary>Makes a view of this size in which a longer column or grid can be scrolled.</summary>
    public ScrollView ScrollView(float width, float height, Element content)
    {
        var view = new ScrollView("Scroll");
        view.SetSize(new(width, height));
        view.SetContent(content);
        return view;
    }

    /// <summary>Makes a row with a label on one side and a control on the other, for example for the settings.</summary>
    public Element LabelledRow(string translationKey, Element control) =>
        LabelledRow(
            Text(translationKey, TextStyles.Strong with { Size = 44 }, 100),
            control,
            width: 780
        );

    /// <inheritdoc cref="LabelledRow(string, Element)"/>
    public Element LabelledRow(Label label, Element control, float width)
    {
        label.Style = label.Style with { Align = TextAlign.Start };
        label.FillsRemainingSpace = true;
        var row = Fill(MakeEmptyStackPanel(isHorizontal: true, 20), [label, control])
            .FollowTextDirection();
        row.ResizesToChildren = (false, false);
        row.SetSize(new(width, LabelledRowHeight));
        var line = row.Add(new Image("Line") { IgnoresLayout = true });
        line.Picture = ControlPictures.RoundedBox(LineColour, 2);
        line.Anchors = (Vector2.Zero, Vector2.UnitX);
        line.SetSize(new(width, 4));
        line.AnchoredPosition = new(0, -CardSpacing / 2);
        return row;
    }

    public Label Headline(string translationKey, float width = 900) =>
        Text(translationKey, TextStyles.Headline, width, 120);

    /// <summary>Makes a label with a translated text. With a width of 0, the label is as wide as its text.</summary>
    public Label Text(string translationKey, TextStyle style, float width = 0, float height = 0)
    {
        var label = new Label(translationKey);
        label.Style = style;
        label.TranslationKey = translationKey;
        label.ResizesToText = width == 0;
        label.SetSize(new(width, height == 0 ? style.Size * 1.3f : height));
        if (InputDeviceText.HasInputDeviceVariants(translationKey))
            label.Object.Add(new InputDeviceText());
        return label;
    }

    /// <summary>Makes a label for several lines of text. Its height adapts to the text.</summary>
    public Label Paragraph(string translationKey, float width = 760, float fontSize = 40)
    {
        var label = Text(translationKey, TextStyles.BodyText with { Size = fontSize }, width);
        label.ResizesHeightToText = true;
        return label;
    }

    /// <summary>Makes a label for a text that is not translated, such as a number or a name.</summary>
    public Label PlainText(string text, TextStyle style, float width = 0)
    {
        var label = Text("", style, width);
        label.Text = text;
        label.ParsesMarkup = false;
        return label;
    }

    public Image Icon(Picture picture, float size)
    {
        var image = new Image(picture.Name);
        image.Picture = picture;
        image.SetSize(new(size));
        return image;
    }

    /// <summary>Makes light rays that turn slowly, to put behind something that the player has won.</summary>
    /// <param name="secondsPerTurn">A negative number makes the rays turn anticlockwise.</param>
    public Image TurningLightRays(float size, float secondsPerTurn)
    {
        var rays = Icon(ControlPictures.LightRays, size);
        rays.IsAdditive = true;
        rays.Object.Add(new RotateView { FullRotationTime = secondsPerTurn });
        return rays;
    }

    /// <summary>
    /// Puts a popup's card in front of a dark area that blocks clicks on everything behind it. A click on that area calls
    /// <paramref name="clickOutside"/>. In a wide window, the card is enlarged as far as its height allows.
    /// </summary>
    public Element WithBackdrop(Element card, Action? clickOutside = null)
    {
        var backdrop = new PopupBackdrop();
        backdrop.Click += clickOutside;
        var frame = new UnclippedCanvasElement("Growing");
        if (card is not FullWidthElement)
            frame.Object.Add(
                new WideWindowScaler
                {
                    MaxScale = MaxPopupScale,
                    ElementToFit = card,
                    DistanceFromMiddle = Math.Abs(card.AnchoredPosition.Y),
                }
            );
        frame.Add(card);
        backdrop.Add(frame);
        return backdrop;
    }

    static StackPanel MakeEmptyStackPanel(bool isHorizontal, float spacing)
    {
        var stack = new StackPanel(isHorizontal ? "Row" : "Column");
        stack.IsHorizontal = isHorizontal;
        stack.Spacing = spacing;
        return stack;
    }

    static T Fill<T>(T parent, ReadOnlySpan<Element> children)
        where T : Element
    {
        foreach (var child in children)
            parent.Add(child);
        return parent;
    }
}
