using System.Numerics;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A letter or a picture in its place. It may be moved and coloured by itself.</summary>
public struct PlacedLetter
{
    internal TextFont? Font;
    internal ushort Glyph;
    internal Picture? Sprite;

    /// <summary>Its place in the text without tags.</summary>
    public int Index { get; internal init; }

    /// <summary>The origin on the line, from the lower left corner of the text's box.</summary>
    public Vector2 Place { get; internal init; }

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

    const float SizeStep = 0.5f;

    readonly record struct Line(int First, int End, float Width, float Height);

    readonly TextPieces _pieces = new();
    readonly List<Line> _lines = [];
    readonly List<int> _order = [];
    readonly List<PlacedLetter> _letters = [];
    readonly List<Quad> _quads = [];
    readonly List<(string Id, Area Area)> _links = [];

    readonly List<char> _text = [];
    (TextStyle? Style, float Width, float Height, bool ReadsTags, int Fonts) _set;
    int _quadsOf = -1;

    public TextStyle Style => _set.Style ?? new();

    /// <summary>The room that the text takes.</summary>
    public Vector2 Size { get; private set; }

    public int LineCount => _lines.Count;

    /// <summary>The size of the letters after shrinking.</summary>
    public float FontSize { get; private set; }

    /// <summary>Links with the places where they can be clicked; one that is broken has a place in each line.</summary>
    public IReadOnlyList<(string Id, Area Area)> Links => _links;

    /// <summary>The letters from left to right, line by line. What is changed in them shows at once.</summary>
    public Span<PlacedLetter> Letters
    {
        get
        {
            _quadsOf = -1;
            return CollectionsMarshal.AsSpan(_letters);
        }
    }

    /// <summary>Changes the corners each time after they were made, to bend or shear the letters.</summary>
    public Action<Span<Quad>>? Reshape { get; set; }

    /// <summary>What the text looks like, outlines first.</summary>
    public ReadOnlySpan<Quad> Quads
    {
        get
        {
            if (_quadsOf != Atlas.Generation)
            {
                TextQuads.Make(_letters, Style, FontSize, _quads);
                Reshape?.Invoke(CollectionsMarshal.AsSpan(_quads));
                _quadsOf = Atlas.Generation;
            }
            return CollectionsMarshal.AsSpan(_quads);
        }
    }

    /// <summary>Sets a text into a box.</summary>
    /// <param name="readsTags">Off for what a player typed.</param>
    public void Set(
        ReadOnlySpan<char> text,
        TextStyle style,
        float width = float.PositiveInfinity,
        float height = float.PositiveInfinity,
        bool readsTags = true
    )
    {
        var wanted = (style, width, height, readsTags, Fonts.Version);
        if (_set == wanted && text.SequenceEqual(CollectionsMarshal.AsSpan(_text)))
            return;
        _set = wanted;
        CollectionsMarshal.SetCount(_text, text.Length);
        text.CopyTo(CollectionsMarshal.AsSpan(_text));

        _pieces.Read(text, style, readsTags);
        FitSize(style, width, height);
        Place(width, height);
        _quadsOf = -1;
    }

    /// <summary>The link at a place, if there is one.</summary>
    public string? LinkAt(Vector2 place) => _links.Find(link => link.Area.Contains(place)).Id;

    /// <summary>Finds the largest size, in half units, in which the text fits.</summary>
    void FitSize(TextStyle style, float width, float height)
    {
        var smallest = Math.Min(style.Size, style.SmallestSize ?? style.Size);
        if (!Fits(style.Size, width, height) && smallest < style.Size)
        {
            var (fitting, tooLarge) = (smallest, style.Size);
            while (tooLarge - fitting > SizeStep)
            {
                var middle = (fitting + tooLarge) / 2;
                if (Fits(middle, width, height))
                    fitting = middle;
                else
                    tooLarge = middle;
            }
            Break(fitting, width);
        }
        if (style.Wraps && Size.X > width && ChopWideWords(width))
            Break(FontSize, width);
    }

    bool Fits(float size, float width, float height)
    {
        Break(size, width);
        return Size.X <= width + SizeStep && Size.Y <= height + SizeStep;
    }

    bool ChopWideWords(float width)
    {
        var any = false;
        for (var i = _pieces.All.Length - 1; i >= 0; i--)
        {
            if (_pieces.All[i].WidthIn(FontSize) <= width)
                continue;
            _pieces.Chop(i, Style);
            any = true;
        }
        return any;
    }

    /// <summary>Breaks the text where the width is used up; blanks at a break take no room.</summary>
    void Break(float size, float width)
    {
        FontSize = size;
        _lines.Clear();
        Size = default;
        if (!Style.Wraps)
            width = float.PositiveInfinity;
        var pieces = _pieces.All;
        var (first, end) = (0, 0);
        var (x, inked, inkedAtEnd) = (0f, 0f, 0f);
        for (var i = 0; i < pieces.Length; i++)
        {
            ref readonly var piece = ref pieces[i];
            if (piece.EndsLine)
            {
                AddLine(first, i, inked);
                first = end = i + 1;
                x = inked = 0;
                continue;
            }
            if (piece.MayStartLine && i > first)
                (end, inkedAtEnd) = (i, inked);
            x += piece.WidthIn(size);
            if (piece.IsBlank)
                continue;
            inked = x;
            if (x <= width || end == first)
                continue;
            AddLine(first, end, inkedAtEnd);
            // The word that did not fit begins the next line.
            i = end - 1;
            first = end;
            x = inked = 0;
        }
        AddLine(first, pieces.Length, inked);
    }

    void AddLine(int first, int end, float width)
    {
        var pieces = _pieces.All;
        while (end > first && pieces[end - 1].IsBlank)
            end--;
        var tallest = first == end ? FontSize : 0;
        foreach (ref readonly var piece in pieces[first..end])
            tallest = Math.Max(tallest, piece.HeightIn(FontSize));
        var height = tallest * Style.LineHeight;
        _lines.Add(new(first, end, width, height));
        Size = new(Math.Max(Size.X, width), Size.Y + height);
    }

    void Place(float width, float height)
    {
        _letters.Clear();
        _links.Clear();
        var room = new Vector2(
            float.IsInfinity(width) ? Size.X : width,
            float.IsInfinity(height) ? Size.Y : height
        );
        var top = room.Y - (int)Style.Vertical / 2f * (room.Y - Size.Y);
        foreach (var line in _lines)
        {
            var middle = top - line.Height / 2;
            var baseline = middle - MiddleOfCapitals * line.Height / Style.LineHeight;
            PlaceLine(line, new((int)Style.Align / 2f * (room.X - line.Width), baseline));
            top -= line.Height;
        }
    }

    void PlaceLine(Line line, Vector2 place)
    {
        var pieces = _pieces.All[line.First..line.End];
        _order.Clear();
        for (var i = 0; i < pieces.Length; i++)
            _order.Add(i);
        var order = CollectionsMarshal.AsSpan(_order);
        ReadingOrder.Arrange(order, pieces);
        foreach (var index in order)
        {
            ref readonly var piece = ref pieces[index];
            var start = place.X;
            if (piece.Sprite is null)
                PlaceWord(piece, ref place);
            else
                PlaceSprite(piece, ref place);
            if (_pieces.Text.LookOf(piece.Start).Link is { } link)
                _links.Add((link, AreaOf(piece, start, place)));
        }
    }

    Area AreaOf(in TextPiece piece, float start, Vector2 end)
    {
        var size = piece.HeightIn(FontSize);
        var bottom = end.Y + (MiddleOfCapitals - Style.LineHeight / 2) * size;
        return new(start, bottom, end.X - start, size * Style.LineHeight);
    }

    void PlaceWord(in TextPiece piece, ref Vector2 place)
    {
        foreach (ref readonly var glyph in piece.Glyphs.AsSpan())
        {
            ref readonly var look = ref _pieces.Text.LookOf(piece.Start + glyph.Index);
            var size = look.SizeIn(FontSize);
            var width = TextPieces.AdvanceOf(glyph, look, Style);
            var inset = look.FixedWidth > 0 ? (width - glyph.Advance) / 2 : 0;
            _letters.Add(
                new()
                {
                    Font = glyph.Font,
                    Glyph = glyph.Glyph,
                    Index = piece.Start + glyph.Index,
                    Place = place + new Vector2(glyph.X + inset, glyph.Y) * size,
                    Size = size,
                    Width = width * size,
                    Colour = look.Colour,
                }
            );
            place.X += width * size;
        }
    }

    void PlaceSprite(in TextPiece piece, ref Vector2 place)
    {
        var size = _pieces.Text.LookOf(piece.Start).SizeIn(FontSize);
        var width = piece.WidthIn(FontSize);
        _letters.Add(
            new()
            {
                Sprite = piece.Sprite,
                Index = piece.Start,
                Place =
                    place + new Vector2(0, MiddleOfCapitals - TextPieces.SpriteHeight / 2) * size,
                Size = size,
                Width = width,
            }
        );
        place.X += width;
    }
}
