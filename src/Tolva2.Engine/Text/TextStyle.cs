namespace Tolva2.Engine;

/// <summary>How a text looks and how it is aligned. Sizes are in canvas units.</summary>
public sealed record TextStyle
{
    /// <summary>Distance from one line to the next, as a multiple of the font size.</summary>
    internal const float LineHeight = 1.2f;

    public FontWeight Weight { get; init; } = FontWeight.Heavy;
    public float Size { get; init; } = 40;

    /// <summary>
    /// The size to which the text may shrink until it fits into its box, or null if it never shrinks. A single line without
    /// markup that is still too long is shortened with an ellipsis.
    /// </summary>
    public float? MinFontSize { get; init; }

    public Colour Colour { get; init; } = Colour.White;

    /// <summary>Tint of the lower ends of the letters, for a vertical gradient. White leaves them in the text's colour.</summary>
    public Colour BottomTint { get; init; } = Colour.White;

    public Colour? OutlineColour { get; init; }

    /// <summary>Width of the outline. Half of it is hidden behind the letters.</summary>
    public float OutlineWidth { get; init; }

    /// <summary>How far below the letters the outline is drawn a second time, so that they look thick.</summary>
    public float OutlineExtrusion { get; init; }

    /// <summary>Picture that is stretched behind the text and a little beyond it, or null.</summary>
    public Picture? Plate { get; init; }

    public TextAlign Align { get; init; } = TextAlign.Centre;

    /// <summary>Whether the whole text is shown in capital letters.</summary>
    public bool InCapitals { get; init; }

    /// <summary>Whether text that is wider than its box continues on the next line.</summary>
    public bool Wraps { get; init; } = true;
}

public enum TextAlign
{
    Left,
    Centre,
    Right,

    /// <summary>Left, or right if the game's language is written from right to left.</summary>
    Start,

    /// <summary>The side opposite to <see cref="Start"/>.</summary>
    End,
}
