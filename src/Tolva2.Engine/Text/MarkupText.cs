using System.Globalization;
using System.Runtime.InteropServices;

namespace Tolva2.Engine;

/// <summary>What the tags around a letter say about it.</summary>
readonly record struct LetterStyle()
{
    /// <summary>In shares of the text's size.</summary>
    public float SizeScale { get; init; } = 1;

    /// <summary>In canvas units, in place of the share.</summary>
    public float? Size { get; init; }

    public Colour? Colour { get; init; }

    /// <summary>Added after each letter, in shares of the size.</summary>
    public float LetterSpacing { get; init; }

    /// <summary>The room that each letter takes, in shares of the size; 0 for its own.</summary>
    public float MonospaceWidth { get; init; }

    public string? Link { get; init; }

    /// <summary>Shown in place of the letter.</summary>
    public Picture? Sprite { get; init; }

    public float GetSize(float fontSize) => Size ?? SizeScale * fontSize;
}

/// <summary>
/// A text without its tags, and what they said. Known tags: size (units or percent), color, cspace, mspace, link, sprite and
/// br; anything else in angle brackets is text. Reading another text into the same object allocates nothing.
/// </summary>
sealed class MarkupText
{
    /// <summary>Stands in the text where a picture is shown.</summary>
    public const char SpritePlaceholder = '\uFFFC';

    readonly List<char> _letters = [];
    readonly List<int> _lookOfLetter = [];
    readonly List<LetterStyle> _looks = [];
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
        ref CollectionsMarshal.AsSpan(_looks)[_lookOfLetter[index]];

    public void Parse(ReadOnlySpan<char> text, bool parsesMarkup, bool inCapitals = false)
    {
        _inCapitals = inCapitals;
        _letters.Clear();
        _lookOfLetter.Clear();
        _openTags.Clear();
        _looks.Clear();
        _looks.Add(new());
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
        _lookOfLetter.Add(_looks.Count - 1);
    }

    /// <summary>Turkish has two kinds of i, and the culture of the program knows no large ß.</summary>
    internal static char ToUpper(char letter) =>
        letter switch
        {
            'ß' => 'ẞ',
            'ı' => 'I',
            'i' when Fonts.Language == "tr" => 'İ',
            _ => char.ToUpperInvariant(letter),
        };

    /// <summary>Answers the length of the tag at the start of the text, or 0 when none is there.</summary>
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
        else if (!(tag is ['/', ..] ? Close(tag[1..]) : Open(tag)))
            return 0;
        return end + 1;
    }

    void AddSprite(ReadOnlySpan<char> name)
    {
        var look = _looks[^1];
        _looks.Add(
            look with
            {
                Sprite = TextSprites.Find(name[(name.LastIndexOf('=') + 1)..].Trim('"')),
            }
        );
        Add(SpritePlaceholder);
        _looks.Add(look);
    }

    bool Open(ReadOnlySpan<char> text)
    {
        var cut = text.IndexOf('=');
        if (cut < 0 || GetStyleTag(text[..cut]) is not { } tag)
            return false;
        if (Change(_looks[^1], tag, text[(cut + 1)..].Trim('"')) is not { } changed)
            return false;
        _openTags.Add((tag, _looks[^1]));
        _looks.Add(changed);
        return true;
    }

    /// <summary>Gives back what the last tag of this kind changed; tags may end in any order.</summary>
    bool Close(ReadOnlySpan<char> name)
    {
        if (GetStyleTag(name) is not { } tag)
            return false;
        var index = _openTags.Count - 1;
        while (index >= 0 && _openTags[index].Tag != tag)
            index--;
        if (index < 0)
            return true;
        var (look, before) = (_looks[^1], _openTags[index].Before);
        _openTags.RemoveAt(index);
        _looks.Add(
            tag switch
            {
                StyleTag.Size => look with { Size = before.Size, SizeScale = before.SizeScale },
                StyleTag.Colour => look with { Colour = before.Colour },
                StyleTag.LetterSpacing => look with { LetterSpacing = before.LetterSpacing },
                StyleTag.MonospaceWidth => look with { MonospaceWidth = before.MonospaceWidth },
                _ => look with { Link = before.Link },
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

    static LetterStyle? Change(LetterStyle style, StyleTag tag, ReadOnlySpan<char> value)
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
