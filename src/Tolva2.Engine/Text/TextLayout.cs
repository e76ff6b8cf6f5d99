using System.Numerics;

namespace Tolva2.Engine;

/// <summary>A letter or a picture in its place, which may be moved and coloured by itself.</summary>
public struct PlacedLetter
{
    internal int Font;
    internal ushort Glyph;
    internal Picture? Sprite;

    /// <summary>The origin on the line, from the upper left corner of the text; y runs down.</summary>
    public Vector2 Place;
    public float Size;
    public Colour? Colour;
}

/// <summary>
/// A text set into lines. It is set again only when the text, its style or its width changes; no window is needed.
/// </summary>
public sealed class TextLayout
{
    const float Ascent = 0.92f;
    const float ShrinkStep = 0.92f;

    readonly List<PlacedLetter> _letters = [];
    readonly List<(string Id, Area Area)> _links = [];
    (string, TextStyle, float, TextAlign, bool, float) _set;

    public Vector2 Size { get; private set; }

    public int LineCount { get; private set; }

    /// <summary>The size of the letters after shrinking.</summary>
    public float FontSize { get; private set; }

    public TextStyle Style { get; private set; } = new();

    public Span<PlacedLetter> Letters =>
        System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_letters);

    /// <summary>Sets the text into lines that are at most this wide.</summary>
    /// <param name="isRich">Whether tags are read; off for what a player typed.</param>
    /// <param name="height">The room that a text with a smallest size must fit into.</param>
    public void Set(
        string text,
        TextStyle style,
        float width = float.PositiveInfinity,
        TextAlign align = TextAlign.Left,
        bool isRich = true,
        float height = float.PositiveInfinity
    )
    {
        var wanted = (text, style, width, align, isRich, height);
        if (_set == wanted)
            return;
        _set = wanted;
        Style = style;
        var words = Words(
            isRich && text.Contains('<') ? RichText.Parse(text) : [new(text, new())],
            style
        );
        FontSize = style.Size;
        Arrange(words, width, align);
        while (style.SmallestSize < FontSize && (Size.X > width || Size.Y > height))
        {
            FontSize = Math.Max(style.SmallestSize.Value, FontSize * ShrinkStep);
            Arrange(words, width, align);
        }
    }

    /// <summary>The link at a place in the text, if there is one.</summary>
    public string? LinkAt(Vector2 place) => _links.Find(link => link.Area.Contains(place)).Id;

    readonly record struct Word(
        ShapedWord Shaped,
        SpanLook Look,
        Picture? Sprite,
        bool IsSpace,
        bool EndsLine
    )
    {
        public float SizeAt(float fontSize) => Look.Size ?? fontSize * Look.SizeShare;

        public float WidthAt(float fontSize, float spacing)
        {
            var size = SizeAt(fontSize);
            if (Sprite is not null)
                return size * Sprite.Size.X / Sprite.Size.Y;
            return Shaped.Glyphs.Length == 0 ? 0
                : Look.FigureWidth > 0 ? Look.FigureWidth * size * Shaped.Glyphs.Length
                : (Shaped.Width + (spacing + Look.Spacing) * Shaped.Glyphs.Length) * size;
        }
    }

    static readonly ShapedWord Nothing = new([], 0, false, true);

    static List<Word> Words(List<TextSpan> spans, TextStyle style)
    {
        var words = new List<Word>();
        foreach (var span in spans)
        {
            if (span.Sprite is not null)
                words.Add(new(Nothing, span.Look, span.Sprite, false, false));
            foreach (var piece in WordBreaks.Split(span.Text))
                if (piece == "\n")
                    words.Add(new(Nothing, span.Look, null, true, true));
                else
                    words.Add(
                        new(
                            TextShaper.Shape(piece, style.Weight),
                            span.Look,
                            null,
                            piece[0] == ' ',
                            false
                        )
                    );
        }
        return words;
    }

    void Arrange(List<Word> words, float width, TextAlign align)
    {
        _letters.Clear();
        _links.Clear();
        var (y, widest) = (0f, 0f);
        LineCount = 0;
        var lines = Lines(words, width);
        foreach (var (first, end, lineWidth) in lines)
            widest = Math.Max(widest, lineWidth);
        var room = float.IsInfinity(width) ? widest : width;
        foreach (var (first, end, lineWidth) in lines)
        {
            var tallest = first < end ? 0f : FontSize;
            for (var i = first; i < end; i++)
                tallest = Math.Max(tallest, words[i].SizeAt(FontSize));
            var x = align switch
            {
                TextAlign.Centre => (room - lineWidth) / 2,
                TextAlign.Right => room - lineWidth,
                _ => 0,
            };
            PlaceLine(words, first, end, x, y + tallest * (Ascent + (Style.LineHeight - 1.2f) / 2));
            y += tallest * Style.LineHeight;
            LineCount++;
        }
        Size = new(widest, y);
    }

    /// <summary>Breaks between words where the width is used up; spaces at a break take no room.</summary>
    List<(int First, int End, float Width)> Lines(List<Word> words, float width)
    {
        var lines = new List<(int, int, float)>();
        var (first, x, inked) = (0, 0f, 0f);
        for (var i = 0; i < words.Count; i++)
        {
            var word = words[i];
            var step = word.WidthAt(FontSize, Style.Spacing);
            if (
                word.EndsLine
                || (!word.IsSpace && i > first && inked > 0 && x + step > width + 0.5f)
            )
            {
                lines.Add((first, i, inked));
                first = word.EndsLine ? i + 1 : i;
                (x, inked) = (0, 0);
                if (word.EndsLine)
                    continue;
            }
            if (word.IsSpace && x == 0 && first == i && lines.Count > 0)
            {
                first = i + 1;
                continue;
            }
            x += step;
            if (!word.IsSpace)
                inked = x;
        }
        lines.Add((first, words.Count, inked));
        return lines;
    }

    void PlaceLine(List<Word> words, int first, int end, float x, float baseline)
    {
        while (end > first && words[end - 1].IsSpace)
            end--;
        foreach (var index in ReadingOrder.Of(first, end, i => words[i].Shaped))
        {
            var word = words[index];
            var start = x;
            x += word.WidthAt(FontSize, Style.Spacing);
            PlaceWord(word, start, baseline);
            var size = word.SizeAt(FontSize);
            if (word.Look.Link is { } link)
                _links.Add(
                    (link, new(start, baseline - size * Ascent, x - start, size * Style.LineHeight))
                );
        }
    }

    void PlaceWord(Word word, float x, float baseline)
    {
        var size = word.SizeAt(FontSize);
        if (word.Sprite is { } sprite)
        {
            _letters.Add(
                new()
                {
                    Sprite = sprite,
                    Place = new(x, baseline),
                    Size = size,
                }
            );
            return;
        }
        var spacing = Style.Spacing + word.Look.Spacing;
        for (var i = 0; i < word.Shaped.Glyphs.Length; i++)
        {
            var glyph = word.Shaped.Glyphs[i];
            var at =
                word.Look.FigureWidth > 0
                    ? i * word.Look.FigureWidth + (word.Look.FigureWidth - glyph.Advance) / 2
                    : glyph.X + i * spacing;
            _letters.Add(
                new()
                {
                    Font = glyph.Font,
                    Glyph = glyph.Glyph,
                    Place = new(x + at * size, baseline + glyph.Y * size),
                    Size = size,
                    Colour = word.Look.Colour,
                }
            );
        }
    }
}
