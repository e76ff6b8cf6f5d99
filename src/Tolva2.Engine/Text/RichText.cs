using System.Globalization;
using System.Text;

namespace Tolva2.Engine;

/// <summary>A stretch of text that looks the same all through, or one picture in it.</summary>
readonly record struct TextSpan(string Text, SpanLook Look, Picture? Sprite = null);

/// <summary>What tags say about a stretch of text.</summary>
readonly record struct SpanLook(
    float SizeShare = 1,
    float? Size = null,
    Colour? Colour = null,
    float Spacing = 0,
    float FigureWidth = 0,
    string? Link = null
);

/// <summary>
/// Reads the tags of a text: size (units or percent), color, cspace, mspace (width of figures in shares of the size), link,
/// sprite and br. Anything else in angle brackets is text.
/// </summary>
static class RichText
{
    public static List<TextSpan> Parse(string text)
    {
        var spans = new List<TextSpan>();
        var looks = new Stack<(string Tag, SpanLook Before)>();
        var look = new SpanLook();
        var plain = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
        {
            var end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            if (end < 0 || !TryApply(text[(i + 1)..end]))
            {
                plain.Append(text[i]);
                continue;
            }
            i = end;
        }
        Flush();
        return spans;

        void Flush()
        {
            if (plain.Length > 0)
                spans.Add(new(plain.ToString(), look));
            plain.Clear();
        }

        bool TryApply(string tag)
        {
            if (tag == "br")
            {
                plain.Append('\n');
                return true;
            }
            if (tag.StartsWith('/'))
                return TryClose(tag[1..]);
            var cut = tag.IndexOfAny(['=', ' ']);
            var (name, value) = cut < 0 ? (tag, "") : (tag[..cut], tag[(cut + 1)..].Trim('"', ' '));
            if (name == "sprite")
            {
                Flush();
                spans.Add(new("", look, SpriteNames.Find(value)));
                return true;
            }
            if (With(look, name, value) is not { } changed)
                return false;
            Flush();
            looks.Push((name, look));
            look = changed;
            return true;
        }

        bool TryClose(string name)
        {
            if (looks.Count == 0 || looks.Peek().Tag != name)
                return name is "size" or "color" or "cspace" or "mspace" or "link";
            Flush();
            look = looks.Pop().Before;
            return true;
        }
    }

    static SpanLook? With(SpanLook look, string name, string value) =>
        name switch
        {
            "size" when value.EndsWith('%') && TryNumber(value[..^1], out var share) => look with
            {
                SizeShare = share / 100,
            },
            "size" when TryNumber(value, out var size) => look with { Size = size },
            "color" when value is ['#', ..] && value.Length is 7 or 9 => look with
            {
                Colour = Colour.FromHex(value),
            },
            "cspace" when TryNumber(value, out var spacing) => look with { Spacing = spacing },
            "mspace" when TryNumber(value, out var width) => look with { FigureWidth = width },
            "link" => look with { Link = value },
            _ => null,
        };

    static bool TryNumber(string text, out float number) =>
        float.TryParse(
            text.TrimEnd('e', 'm'),
            NumberStyles.Float,
            CultureInfo.InvariantCulture,
            out number
        );
}

/// <summary>The pictures that texts can name: "sprite name=CO", "sprite=2" or "sprite index=2".</summary>
public static class SpriteNames
{
    static readonly List<(string Name, Func<Picture> Picture)> All = [];

    /// <summary>Adds a picture; its number is its place in the order of the calls.</summary>
    public static void Add(string name, Func<Picture> picture) => All.Add((name, picture));

    internal static Picture? Find(string value)
    {
        value = value.Split('=')[^1].Trim('"');
        var index = int.TryParse(value, CultureInfo.InvariantCulture, out var number)
            ? number
            : All.FindIndex(sprite => sprite.Name == value);
        return index >= 0 && index < All.Count ? All[index].Picture() : null;
    }
}
