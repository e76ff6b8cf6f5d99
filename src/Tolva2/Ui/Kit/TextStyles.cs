namespace Tolva2.Ui;

/// <summary>Text styles for the usual purposes, such as headlines and numbers.</summary>
public static class TextStyles
{
    /// <summary>White capital letters with a dark outline, for large titles.</summary>
    public static readonly TextStyle Headline = new()
    {
        Size = 84,
        MinFontSize = 40,
        OutlineColour = Palette.Ink,
        OutlineWidth = 21,
        OutlineExtrusion = 7,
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

    /// <summary>For short white texts directly on the sea. A thin dark outline keeps them readable on light water.</summary>
    public static readonly TextStyle Caption = new()
    {
        Weight = FontWeight.Bold,
        Size = 34,
        MinFontSize = 22,
        OutlineColour = Palette.Ink,
        OutlineWidth = 7,
        OutlineExtrusion = 2,
    };

    /// <summary>For white numbers on dark pills.</summary>
    public static readonly TextStyle Numbers = new()
    {
        Size = 36,
        MinFontSize = 22,
        Wraps = false,
    };

    static readonly Memoizer<(Colour Colour, float Size), TextStyle> OnSolids = new(static on =>
        new()
        {
            Size = on.Size,
            MinFontSize = on.Size * 0.35f,
            OutlineColour = on.Colour.Darker(0.55f),
            OutlineWidth = on.Size * 0.18f,
            OutlineExtrusion = on.Size * 0.07f,
            Wraps = false,
        }
    );

    /// <summary>Returns a style for white text on this colour. The outline is a darker shade of the colour.</summary>
    public static TextStyle On(Colour colour, float size) => OnSolids[(colour, size)];

    /// <summary>Returns a style for white text on a picture with light and dark areas.</summary>
    public static TextStyle OnPicture(float size) => On(Palette.Ink, size);

    /// <summary>Returns a paler style without an outline, for example for a locked button.</summary>
    public static TextStyle Muted(this TextStyle style) =>
        style with
        {
            OutlineColour = null,
            OutlineWidth = 0,
            OutlineExtrusion = 0,
            Colour = Colour.White.WithAlpha(0.75f),
        };
}
