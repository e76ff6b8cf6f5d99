using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A letter or picture at its position in a text. Its offset and colour can be changed, for animations.</summary>
public struct PlacedLetter
{
    internal TextFont? Font;
    internal ushort Glyph;
    internal Picture? Sprite;
    internal bool IsRightToLeft;

    /// <summary>Index of the letter in the text without tags.</summary>
    public int Index { get; internal init; }

    /// <summary>Where the letter starts on the baseline, measured from the lower left corner of the text's box.</summary>
    public Vector2 Position { get; internal init; }

    public float Size { get; internal init; }

    public float Width { get; internal init; }

    public Vector2 Offset;

    /// <summary>The letter's colour, or null for the colour of the text.</summary>
    public Colour? Colour;
}

/// <summary>
/// Breaks a text into lines and places its letters in a box. Positions are in canvas units from the box's lower left corner.
/// Calling <see cref="Set"/> again with the same text costs almost nothing.
/// </summary>
public sealed class TextLayout
{
    /// <summary>Height of the middle of capital letters above the baseline. This height is centred in the line.</summary>
    const float MiddleOfCapitals = 0.357f;

    /// <summary>Maximum number of letters that remain if a text is shortened. No box has space for more.</summary>
    const int MaxShortenedLength = 100;

    readonly TextPieces _pieces = new();
    readonly TextLines _lines = new();
    readonly List<int> _order = [];
    readonly List<PlacedLetter> _letters = [];
    readonly List<Quad> _quads = [];
    readonly List<(string Id, Rect Area)> _links = [];

    readonly List<char> _text = [];
    (TextStyle? Style, float Width, float Height, bool ReadsTags, int Fonts) _currentInput;
    int _quadsGeneration = -1;
    Vector2 _firstLineStart;

    public TextStyle Style => _currentInput.Style ?? new();

    /// <summary>Width and height of the text itself, without the free space in its box.</summary>
    public Vector2 Size => _lines.Size;

    /// <summary>Where the text is in its box, measured from the box's lower left corner.</summary>
    public Rect TextArea { get; private set; }

    public int LineCount => _lines.All.Length;

    /// <summary>The font size after the text was shrunk to fit into its box.</summary>
    public float FontSize => _lines.FontSize;

    /// <summary>
    /// The letters from left to right, line by line. To change them, read this property again each time, so that
    /// <see cref="Quads"/> is updated.
    /// </summary>
    public Span<PlacedLetter> Letters
    {
        get
        {
            _quadsGeneration = -1;
            return CollectionsMarshal.AsSpan(_letters);
        }
    }

    /// <summary>Callback that can change the quads whenever they have been made, for example to bend the text.</summary>
    public Action<Span<Quad>>? QuadModifier { get; set; }

    /// <summary>The textured rectangles that show the text. Outlines come first, so that they never cover a letter.</summary>
    public ReadOnlySpan<Quad> Quads
    {
        get
        {
            if (_quadsGeneration != Atlas.InvalidationCount)
            {
                TextQuads.MakeQuads(_letters, Style, FontSize, _quads);
                QuadModifier?.Invoke(CollectionsMarshal.AsSpan(_quads));
                _quadsGeneration = Atlas.InvalidationCount;
            }
            return CollectionsMarshal.AsSpan(_quads);
        }
    }

    /// <summary>Lays out a text in a box. With infinite width or height, the box is as large as the text.</summary>
    /// <param name="parsesMarkup">Whether tags are applied. This must be false for text from a player.</param>
    public void Set(
        ReadOnlySpan<char> text,
        TextStyle style,
        float width = float.PositiveInfinity,
        float height = float.PositiveInfinity,
        bool parsesMarkup = true
    )
    {
        var wanted = (style, width, height, parsesMarkup, Fonts.Version);
        if (_currentInput == wanted && text.SequenceEqual(CollectionsMarshal.AsSpan(_text)))
            return;
        _currentInput = wanted;
        CollectionsMarshal.SetCount(_text, text.Length);
        text.CopyTo(CollectionsMarshal.AsSpan(_text));

        _pieces.Split(text, style, parsesMarkup);
        _lines.FitToBox(_pieces, style, width, height);
        if (!parsesMarkup && style is { Wraps: false, MinFontSize: not null })
            ShortenWithEllipsis(text, width, height);
        PlaceLetters(width, height);
        _quadsGeneration = -1;
    }

    /// <summary>Removes letters from the end until the text fits with an ellipsis behind it.</summary>
    void ShortenWithEllipsis(ReadOnlySpan<char> text, float width, float height)
    {
        const char dots = '…';
        Span<char> shorter = stackalloc char[MaxShortenedLength + 1];
        var length = Math.Min(text.Length, MaxShortenedLength);
        while (Size.X > width + 1 && length > 1)
        {
            length--;
            if (char.IsLowSurrogate(text[length]))
                length--;
            text[..length].CopyTo(shorter);
            shorter[length] = dots;
            _pieces.Split(shorter[..(length + 1)], Style, parsesMarkup: false);
            _lines.FitToBox(_pieces, Style, width, height);
        }
    }

    /// <summary>Returns the id of the link at a position, or null if there is none.</summary>
    public string? LinkAt(Vector2 position) => _links.Find(link => link.Area.Contains(position)).Id;

    /// <summary>Returns the position of the caret before a letter or, if the index is the text's length, at the end.</summary>
    public Vector2 GetCaretPosition(int index)
    {
        PlacedLetter? last = null;
        foreach (ref readonly var letter in CollectionsMarshal.AsSpan(_letters))
        {
            if (letter.Index == index)
                return letter.Position + new Vector2(letter.IsRightToLeft ? letter.Width : 0, 0);
            if (letter.Index < index && !(last?.Index > letter.Index))
                last = letter;
        }
        if (last is { } end)
            return end.Position + new Vector2(end.IsRightToLeft ? 0 : end.Width, 0);
        return _firstLineStart;
    }

    void PlaceLetters(float width, float height)
    {
        _letters.Clear();
        _links.Clear();
        var room = new Vector2(
            float.IsInfinity(width) ? Size.X : width,
            float.IsInfinity(height) ? Size.Y : height
        );
        var top = (room.Y + Size.Y) / 2;
        var left = GetLeftSpaceFraction(Style.Align) * (room.X - Size.X);
        TextArea = new(left, top - Size.Y, Size.X, Size.Y);
        foreach (var line in _lines.All)
        {
            var middle = top - line.Height / 2;
            var baseline = middle - MiddleOfCapitals * line.Height / TextStyle.LineHeight;
            var start = new Vector2(
                GetLeftSpaceFraction(Style.Align) * (room.X - line.Width),
                baseline
            );
            if (_letters.Count == 0)
                _firstLineStart = start;
            PlaceLine(line, start);
            top -= line.Height;
        }
    }

    /// <summary>Returns how much of a line's free space is on its left, from 0 (none) to 1 (all).</summary>
    static float GetLeftSpaceFraction(TextAlign align) =>
        align switch
        {
            TextAlign.Left => 0,
            TextAlign.Centre => 0.5f,
            TextAlign.Right => 1,
            _ => (align == TextAlign.Start) == Fonts.IsRightToLeft ? 1 : 0,
        };

    void PlaceLine(TextLine line, Vector2 position)
    {
        var pieces = _pieces.All[line.First..line.End];
        _order.Clear();
        for (var i = 0; i < pieces.Length; i++)
            _order.Add(i);
        var order = CollectionsMarshal.AsSpan(_order);
        BidiAlgorithm.ReorderVisually(order, pieces);
        foreach (var index in order)
        {
            ref readonly var piece = ref pieces[index];
            var start = position.X;
            if (piece.Sprite is null)
                PlaceWord(piece, ref position);
            else
                PlaceSprite(piece, ref position);
            if (_pieces.Text.GetLetterStyle(piece.Start).Link is { } link)
                _links.Add((link, GetLinkArea(piece, start, position)));
        }
    }

    Rect GetLinkArea(in TextPiece piece, float startX, Vector2 end)
    {
        var size = piece.GetHeight(FontSize);
        var bottom = end.Y + (MiddleOfCapitals - TextStyle.LineHeight / 2) * size;
        return new(startX, bottom, end.X - startX, size * TextStyle.LineHeight);
    }

    void PlaceWord(in TextPiece piece, ref Vector2 position)
    {
        foreach (ref readonly var glyph in piece.Glyphs.AsSpan())
        {
            ref readonly var letterStyle = ref _pieces.Text.GetLetterStyle(
                piece.Start + glyph.Index
            );
            var size = letterStyle.GetSize(FontSize);
            var width = TextPieces.GetAdvance(glyph, letterStyle);
            var inset = letterStyle.MonospaceWidth > 0 ? (width - glyph.Advance) / 2 : 0;
            _letters.Add(
                new()
                {
                    Font = glyph.Font,
                    Glyph = glyph.Glyph,
                    Index = piece.Start + glyph.Index,
                    Position = position + new Vector2(glyph.X + inset, glyph.Y) * size,
                    Size = size,
                    Width = width * size,
                    Colour = letterStyle.Colour,
                    IsRightToLeft = piece.BidiLevel % 2 == 1,
                }
            );
            position.X += width * size;
        }
    }

    void PlaceSprite(in TextPiece piece, ref Vector2 position)
    {
        var size = _pieces.Text.GetLetterStyle(piece.Start).GetSize(FontSize);
        var width = piece.GetWidth(FontSize);
        _letters.Add(
            new()
            {
                Sprite = piece.Sprite,
                Index = piece.Start,
                Position =
                    position
                    + new Vector2(0, MiddleOfCapitals - TextPieces.SpriteHeight / 2) * size,
                Size = size,
                Width = width,
            }
        );
        position.X += width;
    }
}
