using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Tolva2.Engine;

/// <summary>The letters of one file: their outlines, and the rules by which they join.</summary>
sealed class TextFont
{
    const ushort MissingGlyph = 0;

    readonly SKFont _outlines;
    readonly Font _shapingFont;

    /// <param name="isThickened">Makes bold letters as heavy as our own heavy ones.</param>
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

    /// <summary>The outline of a letter, for a text of this size; none for a blank.</summary>
    public SKPath? GetOutline(ushort glyph, float size)
    {
        if (glyph == MissingGlyph)
            return MakeMissingGlyphBox(size);
        _outlines.Size = size;
        var path = _outlines.GetGlyphPath(glyph);
        return path is null || path.IsEmpty ? null : path;
    }

    /// <summary>The letter itself, for fonts that are made of pictures; the bounds are empty for a blank.</summary>
    public SKTextBlob? GetColourGlyph(ushort glyph, float size, out SKRect bounds)
    {
        _outlines.Size = size;
        _outlines.MeasureText([glyph], out bounds);
        using var builder = new SKTextBlobBuilder();
        builder.AddRun([glyph], _outlines, default);
        return builder.Build();
    }

    /// <summary>A box in place of a letter that no font has.</summary>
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
