namespace Tolva2.Ui;

/// <summary>How words look, by what they are for.</summary>
public static class TextStyles
{
    /// <summary>Names of places, screens and moments.</summary>
    public static readonly TextStyle Headline = new()
    {
        Size = 84,
        SmallestSize = 40,
        Outline = Palette.Ink,
        OutlineWidth = 21,
        Drop = 7,
        InCapitals = true,
        Wraps = false,
    };

    /// <summary>What is glanced at on white.</summary>
    public static readonly TextStyle Strong = new()
    {
        Size = 40,
        SmallestSize = 24,
        Colour = Palette.Ink,
    };

    /// <summary>What is read on white.</summary>
    public static readonly TextStyle BodyText = Strong with { Weight = TextWeight.Bold };

    /// <summary>What is read on the water, or on anything dark.</summary>
    public static readonly TextStyle Caption = new()
    {
        Weight = TextWeight.Bold,
        Size = 34,
        SmallestSize = 22,
    };

    /// <summary>Numbers on dark pills.</summary>
    public static readonly TextStyle Numbers = new()
    {
        Size = 36,
        SmallestSize = 22,
        Wraps = false,
    };

    static readonly Memo<(Colour Colour, float Size), TextStyle> OnSolids = new(static on =>
        new()
        {
            Size = on.Size,
            SmallestSize = on.Size * 0.35f,
            Outline = on.Colour.Darker(0.55f),
            OutlineWidth = on.Size * 0.18f,
            Drop = on.Size * 0.07f,
            Wraps = false,
        }
    );

    /// <summary>White on a solid of this colour, with an outline that belongs to it.</summary>
    public static TextStyle On(Colour colour, float size) => OnSolids[(colour, size)];

    /// <summary>The same where nothing can be pressed, or is being pressed.</summary>
    public static TextStyle Muted(this TextStyle style) =>
        style with
        {
            Outline = null,
            OutlineWidth = 0,
            Drop = 0,
            Colour = Colour.White.WithAlpha(0.75f),
        };
}
