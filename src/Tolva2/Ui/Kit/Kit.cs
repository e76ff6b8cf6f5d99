using Tolva2.Economy;

namespace Tolva2.Ui;

/// <summary>
/// The controls of the game. A view is one nested call: what stands where, and who answers. Sizes are in units of the canvas
/// (1080 x 1920); a label is a term of the texts and the name by which scripts find its control. Controls keep the size they
/// are given, cards and rows take the size of what they hold.
/// </summary>
public sealed class Kit
{
    const float ButtonHeight = 140;
    const float LabelShare = 0.42f;

    static readonly TextStyle HeadlineStyle = new()
    {
        Size = 84,
        SmallestSize = 40,
        Outline = Palette.Ink,
        OutlineWidth = 21,
        Drop = 7,
        Wraps = false,
    };

    public static readonly TextStyle Reading = new()
    {
        Weight = TextWeight.Bold,
        Size = 40,
        SmallestSize = 26,
        Colour = Palette.Ink,
    };

    /// <summary>A white card; its parts stand below each other.</summary>
    public Element Card(float width, params ReadOnlySpan<Element> parts)
    {
        var card = Element.New<Stack>("Card");
        card.Fits = (false, true);
        card.Spacing = 36;
        card.Padding = new(48, 56, 48, 64);
        card.SetSize(new(width, 0));
        card.TakesPointer = true;
        Back(card, Surface.Panel(Colour.White, 56));
        return With(card, parts);
    }

    public Element Row(params ReadOnlySpan<Element> parts) => With(Line(isRow: true, 32), parts);

    public Element Column(params ReadOnlySpan<Element> parts) =>
        With(Line(isRow: false, 24), parts);

    public Label Headline(string term, float width = 900)
    {
        var label = Text(term, HeadlineStyle);
        label.SetSize(new(width, 120));
        return label;
    }

    /// <summary>A text in a style; it keeps its rectangle unless it shall fit.</summary>
    public Label Text(string term, TextStyle style, float width = 0, float height = 0)
    {
        var label = Element.New<Label>(term);
        label.Style = style;
        label.Term = term;
        label.FitsText = width == 0;
        label.SetSize(new(width, height == 0 ? style.Size * 1.3f : height));
        return label;
    }

    public Image Icon(Picture picture, float size)
    {
        var image = Element.New<Image>(picture.Name);
        image.Picture = picture;
        image.SetSize(new(size));
        return image;
    }

    /// <summary>A button with a text. The loud one of a screen is <see cref="Palette.Go"/>.</summary>
    public Button Button(
        string term,
        Colour colour,
        Action click,
        float width = 340,
        float height = ButtonHeight
    )
    {
        var button = Blank(term, colour, click, width, height);
        var label = Text(term, ButtonText(colour, height), width - height * 0.5f, height);
        button.Face.Add(label);
        return button;
    }

    /// <summary>A square button with a picture.</summary>
    public Button IconButton(
        string name,
        Picture picture,
        Colour colour,
        Action click,
        float size = 96
    )
    {
        var button = Blank(name, colour, click, size, size);
        button.Face.Add(Icon(picture, size * 0.62f));
        return button;
    }

    /// <summary>What it costs stands on the button.</summary>
    public Button PriceButton(
        string name,
        CurrencyAmount price,
        Colour colour,
        Action click,
        float width = 340
    )
    {
        var button = Blank(name, colour, click, width, ButtonHeight);
        button.Face.Add(Amount(price, ButtonHeight * 0.52f, ButtonText(colour, ButtonHeight)));
        return button;
    }

    /// <summary>A quiet way out: only a text.</summary>
    public Button TextButton(string term, Action click)
    {
        var button = Element.New<PressButton>(term);
        button.SetSize(new(420, 90));
        button.Face.Add(Text(term, Reading with { Colour = Colour.White, Size = 44 }, 420, 90));
        button.Click += click;
        return button;
    }

    /// <summary>The icon of a currency with a number.</summary>
    public Element Amount(CurrencyAmount amount, float size, TextStyle style) =>
        Row(Icon(IconOf(amount.Currency), size), Plain(Numbers.Short(amount.Quantity), style));

    /// <summary>A text that is no term, such as a number or a name.</summary>
    public Label Plain(string text, TextStyle style, float width = 0)
    {
        var label = Text("", style, width);
        label.Text = text;
        label.ReadsTags = false;
        return label;
    }

    /// <summary>A dark pill with an icon and a number to the right.</summary>
    public Counter Counter(string name, Picture icon, float width = 250)
    {
        const float height = 72;
        var counter = Element.New<Counter>(name);
        counter.SetSize(new(width, height));
        Back(counter, Surface.Pill(Palette.Ink.WithAlpha(0.82f), height));
        counter.Icon = Icon(icon, height * 0.82f);
        counter.Add(counter.Icon);
        counter.Icon.Place(new(0, 0.5f), new(6, 0));
        var style = new TextStyle
        {
            Size = 38,
            SmallestSize = 24,
            Align = TextAlign.Right,
        };
        counter.Label = Plain("0", style, width - 100);
        counter.Add(counter.Label);
        counter.Label.Place(new(1, 0.5f), new(-26, 0));
        return counter;
    }

    public Bar Bar(string name, Colour colour, float width, float height = 44)
    {
        var bar = Element.New<Bar>(name);
        bar.SetSize(new(width, height));
        Back(bar, Surface.Pill(Palette.Ink.WithAlpha(0.5f), height + 14), -7);
        Back(bar, Surface.Pill(Colour.White.WithAlpha(0.92f), height));
        bar.Fill = Element.New<Image>("Fill");
        bar.Fill.Picture = Surface.BarFill(colour, height);
        bar.Add(bar.Fill);
        bar.Fill.Place(new(0, 0.5f));
        bar.Label = Plain(
            "",
            Reading with
            {
                Weight = TextWeight.Heavy,
                Size = height * 0.8f,
            },
            width
        );
        bar.Add(bar.Label);
        return bar;
    }

    public Switch Switch(string name, bool isOn, Action<bool> changed)
    {
        var toggle = Element.New<Switch>(name);
        toggle.SetSize(new(150, 82));
        toggle.Body = Element.New<Image>("Body");
        toggle.Body.SetSize(toggle.Size);
        toggle.Add(toggle.Body);
        toggle.Knob = Icon(Surface.Knob, 64);
        toggle.Add(toggle.Knob);
        toggle.Show(isOn);
        toggle.Changed += changed;
        return toggle;
    }

    public Slider Slider(string name, float value, Action<float> changed, float width = 500)
    {
        const float height = 28;
        var slider = Element.New<Slider>(name);
        slider.SetSize(new(width, 64));
        var track = Bar("Track", Palette.You, width, height);
        slider.Add(track);
        slider.Knob = Icon(Surface.Knob, 60);
        slider.Knob.Add(Icon(Surface.Pill(Palette.You, 24), 24));
        slider.Add(slider.Knob);
        slider.Knob.Anchors = (new(0, 0.5f), new(0, 0.5f));
        slider.Changed += track.SetShare;
        slider.Value = value;
        track.SetShare(value);
        slider.Changed += changed;
        return slider;
    }

    /// <summary>A red dot with a number or a sign, at the upper right corner of something.</summary>
    public Element Badge(Element on, string text)
    {
        var badge = Icon(Surface.Badge, 62);
        badge.Add(Plain(text, new TextStyle { Size = 34 }, 60));
        on.Add(badge);
        badge.IgnoresLayout = true;
        badge.Place(Vector2.One);
        badge.AnchoredPosition = new(14, 14);
        return badge;
    }

    /// <summary>Dims what lies below and keeps the pointer from it; a click beside the card goes to the answer.</summary>
    public Element Dimmed(Element content, Action? clickBeside = null)
    {
        var back = Element.New<Shade>("Shade");
        if (clickBeside is not null)
            back.Click += clickBeside;
        back.Add(content);
        return back;
    }

    public static Picture IconOf(Currency currency) =>
        currency switch
        {
            Currency.GE => Icons.Gem,
            Currency.SK => Icons.Ticket,
            Currency.CHEST => Icons.Chest("#C97A2B"),
            _ => Icons.Coin,
        };

    static TextStyle ButtonText(Colour colour, float height) =>
        new()
        {
            Size = height * LabelShare,
            SmallestSize = height * 0.2f,
            Outline = colour.Darker(0.55f),
            OutlineWidth = height * LabelShare * 0.2f,
            Drop = 4,
            Wraps = false,
        };

    static PressButton Blank(string name, Colour colour, Action click, float width, float height)
    {
        var button = Element.New<PressButton>(name);
        button.SetSize(new(width, height));
        button.SetLook(colour);
        button.Click += click;
        return button;
    }

    static Stack Line(bool isRow, float spacing)
    {
        var stack = Element.New<Stack>(isRow ? "Row" : "Column");
        (stack.IsRow, stack.Spacing) = (isRow, spacing);
        return stack;
    }

    static Element With(Element holder, ReadOnlySpan<Element> parts)
    {
        foreach (var part in parts)
            holder.Add(part);
        return holder;
    }

    /// <summary>Puts a picture behind everything in the element.</summary>
    static void Back(Element element, Picture picture, float margin = 0)
    {
        var back = Element.New<Image>("Back");
        back.Picture = picture;
        back.IgnoresLayout = true;
        element.Add(back);
        back.Stretch(margin);
    }
}
