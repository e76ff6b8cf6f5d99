using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Tolva2.Engine;

/// <summary>A font file. It has the outlines of letters, and the rules by which letters are placed and joined.</summary>
sealed class TextFont
{
    const ushort MissingGlyph = 0;

    readonly SKFont _outlines;
    readonly Font _shapingFont;

    /// <summary>Loads the outlines of a typeface, and its rules for joining letters.</summary>
    /// <param name="isThickened">Whether to make bold letters thicker, so that they match the game's own heavy font.</param>
    public TextFont(SKTypeface typeface, bool isThickened = false)
    {
        _outlines = new(typeface) { Hinting = SKFontHinting.None, Embolden = isThickened };
        using var blob = typeface.OpenStream(out var index).ToHarfBuzzBlob();
        using var face = new Face(blob, index);
        UnitsPerEm = face.UnitsPerEm;
        _shapingFont = new(face);
        _shapingFont.SetScale(UnitsPerEm, UnitsPerEm);
        _shapingFont.SetFunctionsOpenType();
    }

    public int UnitsPerEm { get; }

    public bool HasGlyph(Rune letter) => _outlines.ContainsGlyph(letter.Value);

    public void ShapeLetters(HarfBuzzSharp.Buffer letters) => _shapingFont.Shape(letters);

    /// <summary>Returns the outline of a letter in this size, or null if it has none, like a space or an emoji.</summary>
    public SKPath? GetOutline(ushort glyph, float size)
    {
        if (glyph == MissingGlyph)
            return MakeMissingGlyphBox(size);
        _outlines.Size = size;
        var path = _outlines.GetGlyphPath(glyph);
        return path is null || path.IsEmpty ? null : path;
    }

    /// <summary>Returns a letter of a font that consists of pictures, such as emoji. The bounds are empty for a space.</summary>
    public SKTextBlob? GetColourGlyph(ushort glyph, float size, out SKRect bounds)
    {
        _outlines.Size = size;
        _outlines.MeasureText([glyph], out bounds);
        using var builder = new SKTextBlobBuilder();
        builder.AddRun([glyph], _outlines, default);
        return builder.Build();
    }

    /// <summary>Makes the box that is shown in place of a letter that no font has.</summary>
    static SKPath MakeMissingGlyphBox(float size)
    {
        var inside = Shape.Box(0.14f, -0.634f, 0.32f, 0.554f, 0.05f);
        return Shape
            .Box(0.06f, -0.714f, 0.48f, 0.714f, 0.1f)
            .Without(inside)
            .Transformed(0, 0, size)
            .Path;
    }
}
