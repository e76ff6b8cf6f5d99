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

    public readonly float GetWidth(float fontSize) => _growingWidth * fontSize + _fixedWidth;

    public readonly float GetHeight(float fontSize) =>
        Math.Max(_growingHeight * fontSize, _fixedHeight);

    /// <summary>Adds a letter whose width is given in shares of its size.</summary>
    public void AddLetter(float width, in LetterStyle style)
    {
        if (style.Size is { } size)
            (_fixedWidth, _fixedHeight) = (
                _fixedWidth + width * size,
                Math.Max(_fixedHeight, size)
            );
        else
            (_growingWidth, _growingHeight) = (
                _growingWidth + width * style.SizeScale,
                Math.Max(_growingHeight, style.SizeScale)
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

    /// <summary>Cuts a word that is wider than its line into single letters, between which a line may end.</summary>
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

    /// <summary>The room that a letter takes on its line, in shares of its size.</summary>
    public static float GetAdvance(
        in ShapedGlyph glyph,
        in LetterStyle letterStyle,
        TextStyle style
    )
    {
        if (letterStyle.MonospaceWidth > 0)
            return letterStyle.MonospaceWidth;
        var isMark = glyph.Advance == 0;
        return isMark ? 0 : glyph.Advance + style.LetterSpacing + letterStyle.LetterSpacing;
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

    /// <summary>Figures stand alone, so that a counter is made of pieces that are known already.</summary>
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
            Level = _levels[start],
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
                isRightToLeft: piece.Level % 2 == 1
            );
        foreach (ref readonly var glyph in piece.Glyphs.AsSpan())
        {
            ref readonly var look = ref Text.GetLetterStyle(start + glyph.Index);
            piece.AddLetter(GetAdvance(glyph, look, style), look);
        }
        return piece;
    }
}
