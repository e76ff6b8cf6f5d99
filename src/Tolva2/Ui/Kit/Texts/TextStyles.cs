using Tolva2.Economy;

namespace Tolva2.Ui;

/// <summary>
/// Text styles for the usual purposes. Only titles, buttons and amounts have an outline. Smaller texts are dark on light colours
/// and white on dark ones.
/// </summary>
public static class TextStyles
{
    /// <summary>Texts up to this size have no outline, unless they name a button.</summary>
    const float MaxPlainSize = 50;

    /// <summary>Texts from this size are titles, whose letters have a slight gradient.</summary>
    const float MinTitleSize = 70;

    /// <summary>Dark text is hard to read on colours that are less bright, such as blue and red. The text is white there.</summary>
    const float MinBrightnessForDarkText = 0.57f;

    static readonly Colour TitleTint = "#DDEBFF";
    static readonly Colour GoldTop = "#FFF07A";
    static readonly Colour GoldTint = "#FFBB43";

    /// <summary>White capital letters with a dark outline, for large titles.</summary>
    public static readonly TextStyle Headline = new()
    {
        Size = 84,
        MinFontSize = 40,
        OutlineColour = Palette.Ink,
        OutlineWidth = 21,
        OutlineExtrusion = 7,
        BottomTint = TitleTint,
        InCapitals = true,
        Wraps = false,
    };

    /// <summary>For titles that celebrate something, such as a victory.</summary>
    public static readonly TextStyle GoldHeadline = Headline.Golden();

    /// <summary>For the name of an event on its screen, and for a victory in it.</summary>
    public static readonly TextStyle EventTitle = GoldHeadline with { Size = 96 };

    /// <summary>For the title of a popup, on a plate of any colour.</summary>
    public static readonly TextStyle PopupTitle = new()
    {
        Size = 72,
        MinFontSize = 30,
        BottomTint = TitleTint,
        OutlineColour = Palette.Ink,
        OutlineWidth = 15,
        OutlineExtrusion = 6,
        InCapitals = true,
        Wraps = false,
    };

    /// <summary>For short dark texts on white, such as names.</summary>
    public static readonly TextStyle Strong = new()
    {
        Size = 40,
        MinFontSize = 24,
        Colour = Palette.Ink,
    };

    /// <summary>For longer dark texts on white. The letters are thinner than those of <see cref="Strong"/>.</summary>
    public static readonly TextStyle BodyText = Strong with { Weight = FontWeight.Bold };

    /// <summary>
    /// For small white texts directly on the sea or a picture. A soft dark plate keeps them readable there. Larger texts have the
    /// style <see cref="Subtitle"/>.
    /// </summary>
    public static readonly TextStyle Caption = new()
    {
        Weight = FontWeight.Bold,
        Size = 34,
        MinFontSize = 22,
        Plate = ControlPictures.RoundedBox(Palette.Ink.WithAlpha(0.5f), 24),
    };

    /// <summary>For white numbers on dark pills.</summary>
    public static readonly TextStyle Numbers = new()
    {
        Size = 36,
        MinFontSize = 22,
        Wraps = false,
    };

    static readonly Picture Pill = ControlPictures.RoundedBox(Palette.Ink.WithAlpha(0.88f), 32);

    static readonly Memoizer<(Colour Colour, float Size), TextStyle> Outlined = new(static on =>
        new()
        {
            Size = on.Size,
            MinFontSize = on.Size * 0.35f,
            OutlineColour =
                on.Colour == Palette.Ink ? Palette.Ink : on.Colour.Shaded(1.8f).Darker(0.5f),
            OutlineWidth = on.Size * 0.18f,
            OutlineExtrusion = on.Size * 0.07f,
            BottomTint = on.Size >= MinTitleSize ? TitleTint : Colour.White,
            Wraps = false,
        }
    );

    static readonly Memoizer<(Colour Colour, float Size), TextStyle> Plain = new(static key =>
        new()
        {
            Size = key.Size,
            MinFontSize = key.Size * 0.35f,
            Colour = key.Colour,
            Wraps = false,
        }
    );

    /// <summary>Returns a style for text on this colour. Large text is white with an outline, and small text is plain.</summary>
    public static TextStyle On(Colour colour, float size) =>
        size <= MaxPlainSize ? PlainOn(colour, size) : OutlinedOn(colour, size);

    /// <summary>Returns a style for white text on this colour. The outline is a dark shade of the colour.</summary>
    public static TextStyle OutlinedOn(Colour colour, float size) => Outlined[(colour, size)];

    /// <summary>Returns a style without an outline, which is dark on light colours and white on dark ones.</summary>
    public static TextStyle PlainOn(Colour colour, float size) =>
        Plain[(GetPlainTextColour(colour), size)];

    /// <summary>
    /// Returns a style for a white sentence below a title or picture, which may have several lines. Its dark pill keeps it readable
    /// on any background.
    /// </summary>
    public static TextStyle Subtitle(float size) =>
        PlainOn(Palette.Ink, size) with
        {
            Wraps = true,
            Plate = Pill,
        };

    /// <summary>Returns a style for white text on a picture with light and dark areas.</summary>
    public static TextStyle OnPicture(float size) => OutlinedOn(Palette.Ink, size);

    /// <summary>Returns a style for an amount on a picture, in the text colour of its currency.</summary>
    public static TextStyle Amount(Currency currency, float size) =>
        OnPicture(size) with
        {
            Colour = CurrencySpriteHelper.GetTextColorForCurrency(currency),
        };

    /// <summary>Returns the colour in which text without an outline is easy to read on this background.</summary>
    public static Colour GetPlainTextColour(Colour background) =>
        SuitsDarkText(background) ? Palette.Ink : Colour.White;

    public static bool SuitsDarkText(Colour background) =>
        background.GetBrightness() >= MinBrightnessForDarkText;

    /// <summary>Returns the style with letters that fade from yellow to gold.</summary>
    public static TextStyle Golden(this TextStyle style) =>
        style with
        {
            Colour = GoldTop,
            BottomTint = GoldTint,
        };

    /// <summary>Returns a paler style without an outline, for example for a locked button.</summary>
    public static TextStyle Muted(this TextStyle style) =>
        style with
        {
            OutlineColour = null,
            OutlineWidth = 0,
            OutlineExtrusion = 0,
            BottomTint = Colour.White,
            Colour = Colour.White.WithAlpha(0.75f),
        };
}
