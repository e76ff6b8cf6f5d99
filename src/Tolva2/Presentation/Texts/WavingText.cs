using Tolva2.Ui;

namespace Tolva2.Presentation;

/// <summary>Large text whose letters hop one after another, while a colour runs through them.</summary>
public sealed class WavingText() : Element("Text")
{
    const float LetterDelay = 0.09f;
    const float HopUnits = 9;

    /// <summary>How far the colour of a letter is ahead of that of the next one, as a fraction of the whole change.</summary>
    const float ColourShift = 0.14f;

    static readonly TextStyle Style = TextStyles.Headline with { Size = 118, OutlineWidth = 26 };

    readonly TextLayout _layout = new();

    public string Text { get; set; } = "";

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>How high the letters hop, relative to the normal height.</summary>
    public float HopHeightFactor { get; set; } = 1;

    /// <summary>How many times per second the colour runs through the text.</summary>
    public float Frequency { get; set; } = 1;

    protected override void Draw(Painter painter)
    {
        _layout.Set(Text, Style, Size.X, Size.Y, parsesMarkup: false);
        var at = Clock.UnscaledTime;
        foreach (ref var letter in _layout.Letters)
        {
            var time = at - letter.Index * LetterDelay;
            var hop = MathF.Max(0, MathF.Sin(time * MathF.Tau));
            letter.Offset = new(0, hop * HopUnits * HopHeightFactor);
            letter.Colour = Engine.Colour.White.Mix(
                Colour,
                (1 + MathF.Sin((at * Frequency - letter.Index * ColourShift) * MathF.Tau)) / 2
            );
        }
        painter.Add(_layout.Quads, new(LocalArea.X, LocalArea.Y), Engine.Colour.White);
    }
}
