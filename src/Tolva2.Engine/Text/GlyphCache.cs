using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>
/// The picture of a letter in the atlas. The area starts from the letter's origin on the baseline, and is given for a font size
/// of 1.
/// </summary>
readonly record struct GlyphImage(TextureRegion Region, Rect Area, bool HasOwnColours = false)
{
    public bool IsEmpty => Region.Texture is null;

    public Rect GetLetterArea(in PlacedLetter letter)
    {
        var place = letter.Position + letter.Offset;
        return new(
            place.X + Area.X * letter.Size,
            place.Y + Area.Y * letter.Size,
            Area.Width * letter.Size,
            Area.Height * letter.Size
        );
    }
}

/// <summary>Draws letters and their outlines into the atlas. They are white, so that they can be tinted in any colour.</summary>
static class GlyphCache
{
    /// <summary>How much larger than on the screen letters are drawn, so that they stay sharp between two pixels.</summary>
    const float Oversampling = 1.3f;
    const float MinDrawnSize = 16;
    const float MaxDrawnSize = 512;

    /// <summary>
    /// Letters are drawn only in sizes that differ by this factor, so that one drawing serves several font sizes.
    /// </summary>
    const float SizeStepFactor = 1.41421356f;

    /// <summary>Outline widths are rounded to multiples of this fraction of the font size, so that fewer are drawn.</summary>
    const float OutlineStep = 1 / 64f;

    readonly record struct Key(TextFont Font, ushort Glyph, int Size, int Outline, int Drop);

    static readonly Dictionary<Key, GlyphImage> CachedGlyphs = [];

    /// <summary>Returns the picture of a letter in a font size, and draws it into the atlas if it is not there.</summary>
    /// <param name="outlineWidth">Width of the outline, or 0 for none. Letter and outline are drawn in the same colour.</param>
    /// <param name="outlineExtrusion">
    /// How far below the letter the outline is drawn again. This makes the letter look thick.
    /// </param>
    public static GlyphImage Get(
        TextFont font,
        ushort glyph,
        float size,
        float outlineWidth = 0,
        float outlineExtrusion = 0
    )
    {
        var drawn = size * Atlas.PixelsPerCanvasUnit * Oversampling;
        drawn = Math.Clamp(drawn, MinDrawnSize, MaxDrawnSize) / MinDrawnSize;
        var key = new Key(
            font,
            glyph,
            (int)MathF.Ceiling(MathF.Log(drawn, SizeStepFactor) - 0.01f),
            RoundToOutlineSteps(outlineWidth / size),
            RoundToOutlineSteps(outlineExtrusion / size)
        );
        if (
            !CachedGlyphs.TryGetValue(key, out var image)
            || !(image.IsEmpty || image.Region.IsValid)
        )
            CachedGlyphs[key] = image = Draw(key);
        image.Region.Texture?.LastUsedFrame = Clock.FrameNumber;
        return image;
    }

    static int RoundToOutlineSteps(float fractionOfFontSize) =>
        (int)MathF.Round(Math.Min(fractionOfFontSize, 1) / OutlineStep);

    static GlyphImage Draw(Key key)
    {
        var pixels = MinDrawnSize * MathF.Pow(SizeStepFactor, key.Size);
        using var path = key.Font.GetOutline(key.Glyph, pixels);
        if (path is null)
            return key.Outline == 0 ? DrawColourGlyph(key, pixels) : default;
        var (outline, drop) = (key.Outline * OutlineStep * pixels, key.Drop * OutlineStep * pixels);
        var bounds = path.Bounds;
        bounds.Inflate(outline / 2 + 1, outline / 2 + 1);
        var (left, top) = (MathF.Floor(bounds.Left), MathF.Floor(bounds.Top));
        var (width, height) = (
            MathF.Ceiling(bounds.Right - left),
            MathF.Ceiling(bounds.Bottom + drop - top)
        );
        var region = Atlas.AllocateAndDraw((int)width, (int)height, canvas =>
        {
            using var paint = new SKPaint
            {
                IsAntialias = true,
                Color = SKColors.White,
                Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
                StrokeWidth = outline,
                StrokeJoin = SKStrokeJoin.Round,
            };
            canvas.Translate(-left, -top);
            canvas.DrawPath(path, paint);
            canvas.Translate(0, drop);
            if (drop > 0)
                canvas.DrawPath(path, paint);
        });
        return new(region, new Rect(left, -top - height, width, height).Scaled(1 / pixels));
    }

    /// <summary>Draws a letter that is a small picture and has no outline, such as an emoji.</summary>
    static GlyphImage DrawColourGlyph(Key key, float fontSizeInPixels)
    {
        using var picture = key.Font.GetColourGlyph(key.Glyph, fontSizeInPixels, out var bounds);
        if (bounds.IsEmpty)
            return default;
        var (width, height) = ((int)MathF.Ceiling(bounds.Width), (int)MathF.Ceiling(bounds.Height));
        var region = Atlas.AllocateAndDraw(width, height, canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true };
            canvas.DrawText(picture, -bounds.Left, -bounds.Top, paint);
        });
        var area = new Rect(bounds.Left, -bounds.Top - height, width, height);
        return new(region, area.Scaled(1 / fontSizeInPixels), HasOwnColours: true);
    }
}
