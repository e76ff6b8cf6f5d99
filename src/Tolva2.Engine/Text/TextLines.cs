using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>A line of a text. It consists of the pieces from First up to End, which is not included.</summary>
readonly record struct TextLine(int First, int End, float Width, float Height);

/// <summary>Finds the font size in which a text fits into its box, and breaks the text into lines.</summary>
sealed class TextLines
{
    const float SizeStep = 0.5f;

    /// <summary>How many times wider than necessary lines may become, so that none ends inside a phrase.</summary>
    const float MaxPhraseStretch = 1.4f;

    readonly List<TextLine> _all = [];
    TextPieces _pieces = new();
    TextStyle _style = new();
    bool _keepsPhrases;

    public ReadOnlySpan<TextLine> All => CollectionsMarshal.AsSpan(_all);

    public Vector2 Size { get; private set; }

    public float FontSize { get; private set; }

    /// <summary>Breaks the text into lines, in the largest font size in which it fits into the box.</summary>
    public void FitToBox(TextPieces pieces, TextStyle style, float width, float height)
    {
        (_pieces, _style) = (pieces, style);
        var smallest = Math.Min(style.Size, style.MinFontSize ?? style.Size);
        if (!TryFontSize(style.Size, width, height) && smallest < style.Size)
        {
            var (fitting, tooLarge) = (smallest, style.Size);
            while (tooLarge - fitting > SizeStep)
            {
                var middle = (fitting + tooLarge) / 2;
                if (TryFontSize(middle, width, height))
                    fitting = middle;
                else
                    tooLarge = middle;
            }
            BreakLines(fitting, width);
        }
        var isLaidOut = width > FontSize;
        if (_style.Wraps && isLaidOut && Size.X > width && SplitWideWords(width))
            BreakLines(FontSize, width);
        if (_all.Count > 1)
            BalanceLines(width);
    }

    /// <summary>
    /// Makes centred lines about equally long, so that no single word is left on the last line. Then lets all lines end between
    /// phrases, unless that takes more lines or makes centred lines much longer.
    /// </summary>
    void BalanceLines(float width)
    {
        var (lines, isCentred) = (_all.Count, _style.Align == TextAlign.Centre);
        var enough = isCentred ? BreakIntoEvenLines(lines, Size.X) : width;
        if (!IsAnyPhraseBroken())
            return;
        var most = Math.Min(width, enough * MaxPhraseStretch);
        _keepsPhrases = true;
        BreakLines(FontSize, most);
        var isBetter = _all.Count == lines && Size.X <= most;
        if (isBetter && isCentred)
            BreakIntoEvenLines(lines, most);
        _keepsPhrases = false;
        if (!isBetter)
            BreakLines(FontSize, enough);
    }

    /// <summary>Breaks the text into this many lines, as narrow as possible, and returns their maximum width.</summary>
    float BreakIntoEvenLines(int lineCount, float width)
    {
        var tooNarrow = width / 2;
        while (width - tooNarrow > FontSize / 4)
        {
            var middle = (width + tooNarrow) / 2;
            BreakLines(FontSize, middle);
            if (_all.Count == lineCount && Size.X <= middle)
                width = middle;
            else
                tooNarrow = middle;
        }
        BreakLines(FontSize, width);
        return width;
    }

    bool IsAnyPhraseBroken()
    {
        foreach (var line in _all)
            if (
                line.First < line.End
                && _pieces.All[line.First] is { MayStartLine: true, StartsPhrase: false }
            )
                return true;
        return false;
    }

    bool TryFontSize(float size, float width, float height)
    {
        BreakLines(size, width);
        return Size.X <= width + SizeStep && Size.Y <= height + SizeStep;
    }

    bool SplitWideWords(float width)
    {
        var any = false;
        for (var i = _pieces.All.Length - 1; i >= 0; i--)
        {
            if (_pieces.All[i].GetWidth(FontSize) <= width)
                continue;
            _pieces.SplitIntoLetters(i, _style);
            any = true;
        }
        return any;
    }

    /// <summary>Breaks the text into lines that are no wider than this. Spaces at the end of a line do not count.</summary>
    void BreakLines(float size, float width)
    {
        FontSize = size;
        _all.Clear();
        Size = default;
        if (!_style.Wraps)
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
            if (piece.MayStartLine && (piece.StartsPhrase || !_keepsPhrases) && i > first)
                (end, inkedAtEnd) = (i, inked);
            x += piece.GetWidth(size);
            if (piece.IsBlank && _style.Wraps)
                continue;
            inked = x;
            if (x <= width || end == first)
                continue;
            AddLine(first, end, inkedAtEnd);
            // Go back to the word that did not fit. It begins the next line.
            i = end - 1;
            first = end;
            x = inked = 0;
        }
        AddLine(first, pieces.Length, inked);
    }

    void AddLine(int firstPiece, int endPiece, float width)
    {
        var pieces = _pieces.All;
        while (_style.Wraps && endPiece > firstPiece && pieces[endPiece - 1].IsBlank)
            endPiece--;
        var tallest = firstPiece == endPiece ? FontSize : 0;
        foreach (ref readonly var piece in pieces[firstPiece..endPiece])
            tallest = Math.Max(tallest, piece.GetHeight(FontSize));
        var height = tallest * TextStyle.LineHeight;
        _all.Add(new(firstPiece, endPiece, width, height));
        Size = new(Math.Max(Size.X, width), Size.Y + height);
    }
}
