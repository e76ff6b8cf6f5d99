using System.Globalization;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// A part of a text that is never torn apart: a word, a single figure, a blank or a picture. Since tags give sizes in shares
/// of the text's size or in units, widths and heights have one part that grows with the text and one that does not.
/// </summary>
struct TextPiece()
{
    float _growingWidth,
        _fixedWidth,
        _growingHeight,
        _fixedHeight;

    public int Start,
        End;

    /// <summary>Even levels run to the right, odd ones to the left.</summary>
    public byte Level;

    public bool MayStartLine,
        StartsPhrase,
        IsBlank,
        EndsLine;

    public Picture? Sprite;
    public ShapedGlyph[] Glyphs = [];

    public readonly float WidthIn(float textSize) => _growingWidth * textSize + _fixedWidth;

    public readonly float HeightIn(float textSize) =>
        Math.Max(_growingHeight * textSize, _fixedHeight);

    /// <summary>Adds a letter whose width is given in shares of its size.</summary>
    public void Widen(float width, in LetterLook look)
    {
        if (look.Size is { } size)
            (_fixedWidth, _fixedHeight) = (
                _fixedWidth + width * size,
                Math.Max(_fixedHeight, size)
            );
        else
            (_growingWidth, _growingHeight) = (
                _growingWidth + width * look.SizeShare,
                Math.Max(_growingHeight, look.SizeShare)
            );
    }
}

/// <summary>Cuts a text into pieces, shapes and measures them, once for all sizes in which the text is tried.</summary>
sealed class TextPieces
{
    /// <summary>A picture among letters is a little taller than the capitals, in shares of the size.</summary>
    public const float SpriteHeight = 1;

    readonly List<TextPiece> _pieces = [];
    byte[] _levels = [];

    public TaggedText Text { get; } = new();

    public Span<TextPiece> All => CollectionsMarshal.AsSpan(_pieces);

    public void Read(ReadOnlySpan<char> text, TextStyle style, bool readsTags)
    {
        Text.Read(text, readsTags, style.InCapitals);
        _pieces.Clear();
        SetLevels(Text.Letters);
        for (int start = 0, end; start < Text.Letters.Length; start = end)
        {
            end = start + 1;
            while (end < Text.Letters.Length && !IsCutBefore(end))
                end++;
            _pieces.Add(Make(start, end, style));
        }
    }

    /// <summary>Cuts a word that is wider than its line into single letters, between which a line may end.</summary>
    public void Chop(int index, TextStyle style)
    {
        var (start, end) = (_pieces[index].Start, _pieces[index].End);
        _pieces.RemoveAt(index);
        for (var next = start; start < end; start = next)
        {
            do next += StringInfo.GetNextTextElementLength(Text.Letters[next..end]);
            while (next < end && LineBreaks.Binds(Text.Letters[next - 1], Text.Letters[next]));
            _pieces.Insert(index++, Make(start, next, style) with { MayStartLine = true });
        }
    }

    /// <summary>The room that a letter takes on its line, in shares of its size.</summary>
    public static float AdvanceOf(in ShapedGlyph glyph, in LetterLook look, TextStyle style)
    {
        if (look.FixedWidth > 0)
            return look.FixedWidth;
        var isMark = glyph.Advance == 0;
        return isMark ? 0 : glyph.Advance + style.Spacing + look.Spacing;
    }

    void SetLevels(ReadOnlySpan<char> letters)
    {
        if (_levels.Length < letters.Length)
            _levels = new byte[letters.Length * 2];
        var levels = _levels.AsSpan(0, letters.Length);
        levels.Clear();
        if (!ReadingOrder.HasRightToLeft(letters))
            return;
        for (var start = 0; start < letters.Length; )
        {
            var length = letters[start..].IndexOf('\n');
            var end = length < 0 ? letters.Length : start + length;
            ReadingOrder.SetLevels(letters[start..end], levels[start..end], Fonts.ReadsFromRight);
            start = end + 1;
        }
    }

    /// <summary>Figures stand alone, so that a counter is made of pieces that are known already.</summary>
    bool IsCutBefore(int index)
    {
        var (before, after) = (Text.Letters[index - 1], Text.Letters[index]);
        return IsAlone(before)
            || IsAlone(after)
            || _levels[index - 1] != _levels[index]
            || LineBreaks.IsBefore(Text.Letters, index);
    }

    static bool IsAlone(char letter) =>
        char.IsAsciiDigit(letter)
        || LineBreaks.IsBlank(letter)
        || letter == TaggedText.SpriteLetter;

    TextPiece Make(int start, int end, TextStyle style)
    {
        var letter = Text.Letters[start];
        var piece = new TextPiece
        {
            Start = start,
            End = end,
            Level = _levels[start],
            MayStartLine = start > 0 && LineBreaks.IsBefore(Text.Letters, start),
            StartsPhrase = start > 0 && LineBreaks.IsBeforePhrase(Text.Letters, start),
            Sprite = Text.LookOf(start).Sprite,
            IsBlank = LineBreaks.IsBlank(letter),
            EndsLine = letter == '\n',
        };
        if (piece.Sprite is { } sprite)
            piece.Widen(sprite.Size.X / sprite.Size.Y * SpriteHeight, Text.LookOf(start));
        else if (!piece.EndsLine)
            piece.Glyphs = TextShaper.Shape(
                Text.Letters[start..end],
                style.Weight,
                isRightToLeft: piece.Level % 2 == 1
            );
        foreach (ref readonly var glyph in piece.Glyphs.AsSpan())
        {
            ref readonly var look = ref Text.LookOf(start + glyph.Index);
            piece.Widen(AdvanceOf(glyph, look, style), look);
        }
        return piece;
    }
}
