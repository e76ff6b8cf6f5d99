namespace Tolva2.Ui;

/// <summary>How words look, by what they are for.</summary>
public static class TextStyles
{
    /// <summary>Names of places, screens and moments.</summary>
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

    /// <summary>What is glanced at on white.</summary>
    public static readonly TextStyle Strong = new()
    {
        Size = 40,
        MinFontSize = 24,
        Colour = Palette.Ink,
    };

    /// <summary>What is read on white.</summary>
    public static readonly TextStyle BodyText = Strong with { Weight = FontWeight.Bold };

    /// <summary>What is read on the water, or on anything dark.</summary>
    public static readonly TextStyle Caption = new()
    {
        Weight = FontWeight.Bold,
        Size = 34,
        MinFontSize = 22,
    };

    /// <summary>Numbers on dark pills.</summary>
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

    /// <summary>White on a solid of this colour, with an outline that belongs to it.</summary>
    public static TextStyle On(Colour colour, float size) => OnSolids[(colour, size)];

    /// <summary>The same where nothing can be pressed, or is being pressed.</summary>
    public static TextStyle Muted(this TextStyle style) =>
        style with
        {
            OutlineColour = null,
            OutlineWidth = 0,
            OutlineExtrusion = 0,
            Colour = Colour.White.WithAlpha(0.75f),
        };
}
