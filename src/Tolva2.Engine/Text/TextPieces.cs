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

    public readonly float GetWidth(float textSize) => _growingWidth * textSize + _fixedWidth;

    public readonly float GetHeight(float textSize) =>
        Math.Max(_growingHeight * textSize, _fixedHeight);

    /// <summary>Adds a letter whose width is given in shares of its size.</summary>
    public void AddLetter(float width, in LetterLook look)
    {
        if (look.Size is { } size)
            (_fixedWidth, _fixedHeight) = (
                _fixedWidth + width * size,
                Math.Max(_fixedHeight, size)
            );
        else
            (_growingWidth, _growingHeight) = (
                _growingWidth + width * look.SizeScale,
                Math.Max(_growingHeight, look.SizeScale)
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

    public void Split(ReadOnlySpan<char> text, TextStyle style, bool readsTags)
    {
        Text.Parse(text, readsTags, style.InCapitals);
        _pieces.Clear();
        SetBidiLevels(Text.Letters);
        for (int start = 0, end; start < Text.Letters.Length; start = end)
        {
            end = start + 1;
            while (end < Text.Letters.Length && !IsPieceStart(end))
                end++;
            _pieces.Add(MakePiece(start, end, style));
        }
    }

    /// <summary>Cuts a word that is wider than its line into single letters, between which a line may end.</summary>
    public void SplitIntoLetters(int index, TextStyle style)
    {
        var (start, end) = (_pieces[index].Start, _pieces[index].End);
        _pieces.RemoveAt(index);
        for (var next = start; start < end; start = next)
        {
            do next += StringInfo.GetNextTextElementLength(Text.Letters[next..end]);
            while (
                next < end
                && LineBreaks.IsForbiddenBetween(Text.Letters[next - 1], Text.Letters[next])
            );
            _pieces.Insert(index++, MakePiece(start, next, style) with { MayStartLine = true });
        }
    }

    /// <summary>The room that a letter takes on its line, in shares of its size.</summary>
    public static float GetAdvance(in ShapedGlyph glyph, in LetterLook look, TextStyle style)
    {
        if (look.MonospaceWidth > 0)
            return look.MonospaceWidth;
        var isMark = glyph.Advance == 0;
        return isMark ? 0 : glyph.Advance + style.LetterSpacing + look.LetterSpacing;
    }

    void SetBidiLevels(ReadOnlySpan<char> letters)
    {
        if (_levels.Length < letters.Length)
            _levels = new byte[letters.Length * 2];
        var levels = _levels.AsSpan(0, letters.Length);
        levels.Clear();
        if (!BidiAlgorithm.HasRightToLeft(letters))
            return;
        for (var start = 0; start < letters.Length; )
        {
            var length = letters[start..].IndexOf('\n');
            var end = length < 0 ? letters.Length : start + length;
            BidiAlgorithm.SetBidiLevels(
                letters[start..end],
                levels[start..end],
                Fonts.IsRightToLeft
            );
            start = end + 1;
        }
    }

    /// <summary>Figures stand alone, so that a counter is made of pieces that are known already.</summary>
    bool IsPieceStart(int index)
    {
        var (before, after) = (Text.Letters[index - 1], Text.Letters[index]);
        return IsSingleLetterPiece(before)
            || IsSingleLetterPiece(after)
            || _levels[index - 1] != _levels[index]
            || LineBreaks.IsAllowedBefore(Text.Letters, index);
    }

    static bool IsSingleLetterPiece(char letter) =>
        char.IsAsciiDigit(letter)
        || LineBreaks.IsBlank(letter)
        || letter == TaggedText.SpritePlaceholder;

    TextPiece MakePiece(int start, int end, TextStyle style)
    {
        var letter = Text.Letters[start];
        var piece = new TextPiece
        {
            Start = start,
            End = end,
            Level = _levels[start],
            MayStartLine = start > 0 && LineBreaks.IsAllowedBefore(Text.Letters, start),
            StartsPhrase = start > 0 && LineBreaks.IsPreferredBefore(Text.Letters, start),
            Sprite = Text.LookOf(start).Sprite,
            IsBlank = LineBreaks.IsBlank(letter),
            EndsLine = letter == '\n',
        };
        if (piece.Sprite is { } sprite)
            piece.AddLetter(sprite.Size.X / sprite.Size.Y * SpriteHeight, Text.LookOf(start));
        else if (!piece.EndsLine)
            piece.Glyphs = TextShaper.ShapeWord(
                Text.Letters[start..end],
                style.Weight,
                isRightToLeft: piece.Level % 2 == 1
            );
        foreach (ref readonly var glyph in piece.Glyphs.AsSpan())
        {
            ref readonly var look = ref Text.LookOf(start + glyph.Index);
            piece.AddLetter(GetAdvance(glyph, look, style), look);
        }
        return piece;
    }
}
