using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A letter or a picture in its place. It may be moved and coloured by itself.</summary>
public struct PlacedLetter
{
    internal TextFont? Font;
    internal ushort Glyph;
    internal Picture? Sprite;
    internal bool IsRightToLeft;

    /// <summary>Its place in the text without tags.</summary>
    public int Index { get; internal init; }

    /// <summary>The origin on the line, from the lower left corner of the text's box.</summary>
    public Vector2 Position { get; internal init; }

    public float Size { get; internal init; }

    public float Width { get; internal init; }

    public Vector2 Offset;

    public Colour? Colour;
}

/// <summary>
/// A text set into lines in a box. Everything is measured from the lower left corner of the box, in canvas units. Setting the
/// same text again costs nothing, and a text made of known letters allocates nothing. No window is needed.
/// </summary>
public sealed class TextLayout
{
    /// <summary>Height of the middle of capitals above the line: texts are centred by what the eye sees.</summary>
    const float MiddleOfCapitals = 0.357f;

    /// <summary>Of a text that is cut, no more is ever seen.</summary>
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

    /// <summary>The room that the text takes.</summary>
    public Vector2 Size => _lines.Size;

    public int LineCount => _lines.All.Length;

    /// <summary>The size of the letters after shrinking.</summary>
    public float FontSize => _lines.FontSize;

    /// <summary>The letters from left to right, line by line. What is changed in them shows at once.</summary>
    public Span<PlacedLetter> Letters
    {
        get
        {
            _quadsGeneration = -1;
            return CollectionsMarshal.AsSpan(_letters);
        }
    }

    /// <summary>Changes the corners each time after they were made, to bend or shear the letters.</summary>
    public Action<Span<Quad>>? QuadModifier { get; set; }

    /// <summary>What the text looks like, outlines first.</summary>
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

    /// <summary>Sets a text into a box.</summary>
    /// <param name="parsesMarkup">Off for what a player typed.</param>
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

    /// <summary>Takes letters from the end until the rest fits with the dots behind it.</summary>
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

    /// <summary>The link at a place, if there is one.</summary>
    public string? LinkAt(Vector2 position) => _links.Find(link => link.Area.Contains(position)).Id;

    /// <summary>Where a letter typed before this one begins; after the last one with the length of the text.</summary>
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
        var top = room.Y - (int)Style.VerticalAlign / 2f * (room.Y - Size.Y);
        foreach (var line in _lines.All)
        {
            var middle = top - line.Height / 2;
            var baseline = middle - MiddleOfCapitals * line.Height / Style.LineHeight;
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

    /// <summary>How much of the room that a line leaves is on its left.</summary>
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
        var bottom = end.Y + (MiddleOfCapitals - Style.LineHeight / 2) * size;
        return new(startX, bottom, end.X - startX, size * Style.LineHeight);
    }

    void PlaceWord(in TextPiece piece, ref Vector2 position)
    {
        foreach (ref readonly var glyph in piece.Glyphs.AsSpan())
        {
            ref readonly var look = ref _pieces.Text.GetLetterStyle(piece.Start + glyph.Index);
            var size = look.GetSize(FontSize);
            var width = TextPieces.GetAdvance(glyph, look, Style);
            var inset = look.MonospaceWidth > 0 ? (width - glyph.Advance) / 2 : 0;
            _letters.Add(
                new()
                {
                    Font = glyph.Font,
                    Glyph = glyph.Glyph,
                    Index = piece.Start + glyph.Index,
                    Position = position + new Vector2(glyph.X + inset, glyph.Y) * size,
                    Size = size,
                    Width = width * size,
                    Colour = look.Colour,
                    IsRightToLeft = piece.Level % 2 == 1,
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
