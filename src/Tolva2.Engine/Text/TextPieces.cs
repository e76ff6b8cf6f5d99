using System.Globalization;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>
/// A part of a text that is never split between lines: a word, a digit, a space or a picture. Tags can give sizes in percent or
/// in canvas units. So one part of its width and height grows with the font size, and one is fixed.
/// </summary>
struct TextPiece()
{
    float _growingWidth,
        _fixedWidth,
        _growingHeight,
        _fixedHeight;

    public int Start,
        End;

    /// <summary>Even for left-to-right text, odd for right-to-left text. See <see cref="BidiAlgorithm"/>.</summary>
    public byte BidiLevel;

    public bool MayStartLine,
        StartsPhrase,
        IsBlank,
        EndsLine;

    public Picture? Sprite;
    public ShapedGlyph[] Glyphs = [];

    public readonly float GetWidth(float fontSize) => _growingWidth * fontSize + _fixedWidth;

    public readonly float GetHeight(float fontSize) =>
        Math.Max(_growingHeight * fontSize, _fixedHeight);

    /// <summary>Adds the size of a letter to that of the piece. The width is a fraction of the letter's font size.</summary>
    public void AddLetter(float width, in LetterStyle style)
    {
        if (style.Size is { } size)
        {
            _fixedWidth += width * size;
            _fixedHeight = Math.Max(_fixedHeight, size);
        }
        else
        {
            _growingWidth += width * style.SizeScale;
            _growingHeight = Math.Max(_growingHeight, style.SizeScale);
        }
    }
}

/// <summary>Splits a text into pieces and measures them, once for all font sizes that are tried.</summary>
sealed class TextPieces
{
    /// <summary>Height of a picture among letters, as a fraction of the font size. It is a little taller than capitals.</summary>
    public const float SpriteHeight = 1;

    readonly List<TextPiece> _pieces = [];
    byte[] _levels = [];

    public MarkupText Text { get; } = new();

    public Span<TextPiece> All => CollectionsMarshal.AsSpan(_pieces);

    public void Split(ReadOnlySpan<char> text, TextStyle style, bool parsesMarkup)
    {
        Text.Parse(text, parsesMarkup, style.InCapitals);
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

    /// <summary>Splits a word that is wider than its line into single letters, so that a line may end between them.</summary>
    public void SplitIntoLetters(int pieceIndex, TextStyle style)
    {
        var (start, end) = (_pieces[pieceIndex].Start, _pieces[pieceIndex].End);
        _pieces.RemoveAt(pieceIndex);
        for (var next = start; start < end; start = next)
        {
            do next += StringInfo.GetNextTextElementLength(Text.Letters[next..end]);
            while (
                next < end
                && LineBreaks.MustStayTogether(Text.Letters[next - 1], Text.Letters[next])
            );
            _pieces.Insert(
                pieceIndex++,
                MakePiece(start, next, style) with
                {
                    MayStartLine = true,
                }
            );
        }
    }

    /// <summary>Returns how wide a letter is on its line, including letter spacing, as a fraction of the letter's size.</summary>
    public static float GetAdvance(in ShapedGlyph glyph, in LetterStyle letterStyle)
    {
        if (letterStyle.MonospaceWidth > 0)
            return letterStyle.MonospaceWidth;
        var isMark = glyph.Advance == 0;
        return isMark ? 0 : glyph.Advance + letterStyle.LetterSpacing;
    }

    void SetBidiLevels(ReadOnlySpan<char> letters)
    {
        if (_levels.Length < letters.Length)
            _levels = new byte[letters.Length * 2];
        var levels = _levels.AsSpan(0, letters.Length);
        levels.Clear();
        if (!BidiAlgorithm.HasRightToLeftLetters(letters))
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

    /// <summary>Whether a new piece starts at this index. Each digit is a piece, so that counters reuse cached glyphs.</summary>
    bool IsPieceStart(int index)
    {
        var (before, after) = (Text.Letters[index - 1], Text.Letters[index]);
        return IsSingleLetterPiece(before)
            || IsSingleLetterPiece(after)
            || _levels[index - 1] != _levels[index]
            || LineBreaks.CanBreakBefore(Text.Letters, index);
    }

    static bool IsSingleLetterPiece(char letter) =>
        char.IsAsciiDigit(letter)
        || LineBreaks.IsBlank(letter)
        || letter == MarkupText.SpritePlaceholder;

    TextPiece MakePiece(int start, int end, TextStyle style)
    {
        var letter = Text.Letters[start];
        var piece = new TextPiece
        {
            Start = start,
            End = end,
            BidiLevel = _levels[start],
            MayStartLine = start > 0 && LineBreaks.CanBreakBefore(Text.Letters, start),
            StartsPhrase = start > 0 && LineBreaks.IsPhraseStart(Text.Letters, start),
            Sprite = Text.GetLetterStyle(start).Sprite,
            IsBlank = LineBreaks.IsBlank(letter),
            EndsLine = letter == '\n',
        };
        if (piece.Sprite is { } sprite)
            piece.AddLetter(
                sprite.Size.X / sprite.Size.Y * SpriteHeight,
                Text.GetLetterStyle(start)
            );
        else if (!piece.EndsLine)
            piece.Glyphs = TextShaper.ShapeWord(
                Text.Letters[start..end],
                style.Weight,
                isRightToLeft: piece.BidiLevel % 2 == 1
            );
        foreach (ref readonly var glyph in piece.Glyphs.AsSpan())
        {
            ref readonly var letterStyle = ref Text.GetLetterStyle(start + glyph.Index);
            piece.AddLetter(GetAdvance(glyph, letterStyle), letterStyle);
        }
        return piece;
    }
}
