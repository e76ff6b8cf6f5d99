using System.Numerics;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>A letter in the atlas; the offset leads from its origin on the line to its upper left corner.</summary>
readonly record struct GlyphImage(PageRegion Region, Vector2 Offset, Vector2 Size, bool IsEmpty);

/// <summary>Draws each letter once for each size in which it is shown, in white, to be tinted.</summary>
static class Glyphs
{
    /// <summary>Sizes grow in steps, so that a text that swells does not draw its letters in every frame.</summary>
    const float StepOfSize = 1.12f;
    const float SmallestSize = 8;

    static readonly Dictionary<(int Font, ushort Glyph, int Size, int Outline), GlyphImage> Known =
    [];
    static int _generation;

    /// <param name="size">Height of the letters in canvas units.</param>
    /// <param name="outline">Width of the line around them, which is drawn instead of the letter; 0 for the letter.</param>
    public static GlyphImage Get(int font, ushort glyph, float size, float outline)
    {
        if (_generation != Atlas.Generation)
            Known.Clear();
        _generation = Atlas.Generation;

        var step = (int)
            MathF.Ceiling(
                MathF.Log(Math.Max(1, size * Atlas.PixelsPerUnit / SmallestSize), StepOfSize)
                    - 0.01f
            );
        var pixels = SmallestSize * MathF.Pow(StepOfSize, step);
        var line = (int)MathF.Round(outline / size * 64);
        var key = (font, glyph, step, line);
        if (!Known.TryGetValue(key, out var image))
            Known[key] = image = Draw(font, glyph, pixels, line / 64f);
        // The image is measured for letters one unit high.
        return image with { Offset = image.Offset * size, Size = image.Size * size };
    }

    static GlyphImage Draw(int index, ushort glyph, float pixels, float outline)
    {
        using var path = Fonts.Get(index).Sized.GetGlyphPath(glyph);
        if (path is null || path.IsEmpty)
            return new(default, default, default, IsEmpty: true);
        var scale = pixels / Fonts.ShapingSize;
        path.Transform(SKMatrix.CreateScale(scale, scale));
        var bounds = path.Bounds;
        var margin = outline * pixels / 2 + 1;
        var (left, top) = (MathF.Floor(bounds.Left - margin), MathF.Floor(bounds.Top - margin));
        var (right, bottom) = (
            MathF.Ceiling(bounds.Right + margin),
            MathF.Ceiling(bounds.Bottom + margin)
        );
        var region = Atlas.Add((int)(right - left), (int)(bottom - top), canvas =>
        {
            using var paint = new SKPaint
            {
                IsAntialias = true,
                Color = SKColors.White,
                Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
                StrokeWidth = outline * pixels,
                StrokeJoin = SKStrokeJoin.Round,
            };
            canvas.Translate(-left, -top);
            canvas.DrawPath(path, paint);
        });
        return new(
            region,
            new Vector2(left, top) / pixels,
            new Vector2(right - left, bottom - top) / pixels,
            false
        );
    }
}
