using System.Globalization;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>How a letter looks because of the tags around it.</summary>
readonly record struct LetterStyle()
{
    /// <summary>Size as a fraction of the text's font size. It is ignored if <see cref="Size"/> is not null.</summary>
    public float SizeScale { get; init; } = 1;

    /// <summary>Size in canvas units, or null to use the <see cref="SizeScale"/>.</summary>
    public float? Size { get; init; }

    public Colour? Colour { get; init; }

    /// <summary>Space added after each letter, as a fraction of the letter's size.</summary>
    public float LetterSpacing { get; init; }

    /// <summary>Width that each letter takes up, as a fraction of its size, or 0 for the letter's own width.</summary>
    public float MonospaceWidth { get; init; }

    public string? Link { get; init; }

    /// <summary>Picture that is shown in place of the letter, or null.</summary>
    public Picture? Sprite { get; init; }

    public float GetSize(float fontSize) => Size ?? SizeScale * fontSize;
}

/// <summary>
/// A text without its tags, and the style that the tags give to each letter. The tags are size (canvas units or percent), color,
/// cspace, mspace, link, sprite and br. Everything else in angle brackets is normal text.
/// </summary>
sealed class MarkupText
{
    /// <summary>Character that stands for a picture in the text.</summary>
    public const char SpritePlaceholder = '\uFFFC';

    readonly List<char> _letters = [];
    readonly List<int> _styleIndexOfLetter = [];
    readonly List<LetterStyle> _styles = [];
    readonly List<(StyleTag Tag, LetterStyle Before)> _openTags = [];

    bool _inCapitals;

    enum StyleTag
    {
        Size,
        Colour,
        LetterSpacing,
        MonospaceWidth,
        Link,
    }

    public ReadOnlySpan<char> Letters => CollectionsMarshal.AsSpan(_letters);

    public ref readonly LetterStyle GetLetterStyle(int index) =>
        ref CollectionsMarshal.AsSpan(_styles)[_styleIndexOfLetter[index]];

    public void Parse(ReadOnlySpan<char> text, bool parsesMarkup, bool inCapitals = false)
    {
        _inCapitals = inCapitals;
        _letters.Clear();
        _styleIndexOfLetter.Clear();
        _openTags.Clear();
        _styles.Clear();
        _styles.Add(new());
        while (!text.IsEmpty)
        {
            var length = parsesMarkup && text[0] == '<' ? ApplyTagAndGetLength(text) : 0;
            if (length == 0)
            {
                Add(text[0]);
                length = 1;
            }
            text = text[length..];
        }
    }

    void Add(char letter)
    {
        if (letter == '\t')
            letter = ' ';
        if (char.IsControl(letter) && letter != '\n')
            return;
        _letters.Add(_inCapitals ? ToUpper(letter) : letter);
        _styleIndexOfLetter.Add(_styles.Count - 1);
    }

    /// <summary>Returns the capital letter. Turkish has two kinds of i, and .NET does not change ß.</summary>
    internal static char ToUpper(char letter) =>
        letter switch
        {
            'ß' => 'ẞ',
            'ı' => 'I',
            'i' when Fonts.Language == "tr" => 'İ',
            _ => char.ToUpperInvariant(letter),
        };

    /// <summary>Applies the tag at the start of the text and returns its length. Returns 0 if there is no tag.</summary>
    int ApplyTagAndGetLength(ReadOnlySpan<char> text)
    {
        var end = text.IndexOf('>');
        if (end < 0)
            return 0;
        var tag = text[1..end];
        if (tag is "br")
            Add('\n');
        else if (tag.StartsWith("sprite"))
            AddSprite(tag["sprite".Length..]);
        else if (!(tag is ['/', ..] ? ApplyEndTag(tag[1..]) : ApplyStartTag(tag)))
            return 0;
        return end + 1;
    }

    void AddSprite(ReadOnlySpan<char> name)
    {
        var style = _styles[^1];
        _styles.Add(
            style with
            {
                Sprite = TextSprites.Find(name[(name.LastIndexOf('=') + 1)..].Trim('"')),
            }
        );
        Add(SpritePlaceholder);
        _styles.Add(style);
    }

    bool ApplyStartTag(ReadOnlySpan<char> text)
    {
        var cut = text.IndexOf('=');
        if (cut < 0 || GetStyleTag(text[..cut]) is not { } tag)
            return false;
        if (ChangeStyle(_styles[^1], tag, text[(cut + 1)..].Trim('"')) is not { } changed)
            return false;
        _openTags.Add((tag, _styles[^1]));
        _styles.Add(changed);
        return true;
    }

    /// <summary>Applies an end tag: restores what the last tag with this name changed. Tags may end in any order.</summary>
    bool ApplyEndTag(ReadOnlySpan<char> name)
    {
        if (GetStyleTag(name) is not { } tag)
            return false;
        var index = _openTags.Count - 1;
        while (index >= 0 && _openTags[index].Tag != tag)
            index--;
        if (index < 0)
            return true;
        var (style, before) = (_styles[^1], _openTags[index].Before);
        _openTags.RemoveAt(index);
        _styles.Add(
            tag switch
            {
                StyleTag.Size => style with { Size = before.Size, SizeScale = before.SizeScale },
                StyleTag.Colour => style with { Colour = before.Colour },
                StyleTag.LetterSpacing => style with { LetterSpacing = before.LetterSpacing },
                StyleTag.MonospaceWidth => style with { MonospaceWidth = before.MonospaceWidth },
                _ => style with { Link = before.Link },
            }
        );
        return true;
    }

    static StyleTag? GetStyleTag(ReadOnlySpan<char> name) =>
        name switch
        {
            "size" => StyleTag.Size,
            "color" => StyleTag.Colour,
            "cspace" => StyleTag.LetterSpacing,
            "mspace" => StyleTag.MonospaceWidth,
            "link" => StyleTag.Link,
            _ => null,
        };

    static LetterStyle? ChangeStyle(LetterStyle style, StyleTag tag, ReadOnlySpan<char> value)
    {
        if (tag == StyleTag.Link)
            return style with { Link = value.ToString() };
        if (tag == StyleTag.Colour)
            return Colour.TryParse(value, out var colour) ? style with { Colour = colour } : null;
        var digits = value.TrimEnd("em%");
        if (
            !float.TryParse(
                digits,
                NumberStyles.Float,
                CultureInfo.InvariantCulture,
                out var number
            )
        )
            return null;
        return tag switch
        {
            StyleTag.LetterSpacing => style with { LetterSpacing = number },
            StyleTag.MonospaceWidth => style with { MonospaceWidth = number },
            _ when value.EndsWith('%') => style with { SizeScale = number / 100, Size = null },
            _ => style with { Size = number },
        };
    }
}
