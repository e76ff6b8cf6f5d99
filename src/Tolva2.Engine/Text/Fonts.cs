using System.Text;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Tolva2.Engine;

public enum TextWeight
{
    /// <summary>For everything that a player glances at.</summary>
    Heavy,

    /// <summary>For what is read.</summary>
    Bold,
}

/// <summary>The game's own letters, and the system's for scripts that they lack.</summary>
static class Fonts
{
    /// <summary>Glyphs are shaped at this size and scaled, so that one shaping serves all sizes.</summary>
    public const float ShapingSize = 100;

    static readonly List<Font> All = [];
    static readonly Dictionary<(int Letter, TextWeight Weight), int> Chosen = [];

    public sealed class Font(SKTypeface typeface)
    {
        public SKTypeface Typeface => typeface;

        public SKFont Sized { get; } =
            new(typeface, ShapingSize) { Subpixel = true, Hinting = SKFontHinting.None };

        public SKShaper Shaper { get; } = new(typeface);
    }

    static Fonts()
    {
        All.Add(new(Load("Heavy.ttf")));
        All.Add(new(Load("Bold.ttf")));
    }

    public static Font Get(int index) => All[index];

    /// <summary>The font that draws this letter: our own where it can, else the system's best.</summary>
    public static int For(Rune letter, TextWeight weight)
    {
        var own = (int)weight;
        if (All[own].Sized.GetGlyph(letter.Value) != 0)
            return own;
        if (Chosen.TryGetValue((letter.Value, weight), out var known))
            return known;
        return Chosen[(letter.Value, weight)] = FindInSystem(letter, own);
    }

    static int FindInSystem(Rune letter, int otherwise)
    {
        var found = SKFontManager.Default.MatchCharacter(
            null,
            SKFontStyle.Bold,
            null,
            letter.Value
        );
        if (found is null)
            return otherwise;
        var index = All.FindIndex(font =>
            font.Typeface.FamilyName == found.FamilyName
            && font.Typeface.FontWeight == found.FontWeight
        );
        if (index >= 0)
            return index;
        All.Add(new(found));
        return All.Count - 1;
    }

    static SKTypeface Load(string name)
    {
        using var stream = typeof(Fonts).Assembly.GetManifestResourceStream(name)!;
        return SKTypeface.FromStream(stream);
    }
}
