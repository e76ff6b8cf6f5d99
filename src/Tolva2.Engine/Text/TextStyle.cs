namespace Tolva2.Engine;

/// <summary>How a text looks and how it is set; sizes in canvas units.</summary>
public sealed record TextStyle
{
    public FontWeight Weight { get; init; } = FontWeight.Heavy;
    public float Size { get; init; } = 40;

    /// <summary>
    /// With a smaller one given, the text shrinks until it fits its box. Plain words on one line that are still too long end in
    /// three dots.
    /// </summary>
    public float? MinFontSize { get; init; }

    public Colour Colour { get; init; } = Colour.White;

    /// <summary>The colour at the foot of the letters, for a gradient from above.</summary>
    public Colour? BottomColour { get; init; }

    public Colour? OutlineColour { get; init; }

    /// <summary>Width of the line that is drawn around the letters; half of it lies beneath them.</summary>
    public float OutlineWidth { get; init; }

    /// <summary>How far the outline is repeated below, as the thickness of the letters.</summary>
    public float OutlineExtrusion { get; init; }

    /// <summary>Added between letters, in shares of the size.</summary>
    public float LetterSpacing { get; init; }

    /// <summary>From line to line, in shares of the size.</summary>
    public float LineHeight { get; init; } = 1.2f;

    public TextAlign Align { get; init; } = TextAlign.Centre;

    public VerticalAlign VerticalAlign { get; init; } = VerticalAlign.Middle;

    /// <summary>Small letters are shown as capitals of the game's language.</summary>
    public bool InCapitals { get; init; }

    /// <summary>Whether a line that is full goes on in the next.</summary>
    public bool Wraps { get; init; } = true;
}

public enum TextAlign
{
    Left,
    Centre,
    Right,

    /// <summary>On the side where lines of the game's language start.</summary>
    Start,

    /// <summary>On the other side.</summary>
    End,
}

public enum VerticalAlign
{
    Top,
    Middle,
    Bottom,
}
