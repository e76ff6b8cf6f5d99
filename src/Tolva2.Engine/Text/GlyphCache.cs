using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>A letter in the atlas, measured for letters one unit high; its area starts from the origin on the line.</summary>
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

/// <summary>Draws letters and their outlines into the atlas, in white, to be tinted.</summary>
static class GlyphCache
{
    /// <summary>
    /// A letter is drawn larger than it is shown, so that it is sharp wherever it falls between the pixels, and so that one
    /// drawing serves all sizes up to the next step.
    /// </summary>
    const float Oversampling = 1.3f;
    const float MinDrawnSize = 16;
    const float MaxDrawnSize = 512;
    const float SizeStepFactor = 1.41421356f;

    /// <summary>Outlines are told apart by this share of the size.</summary>
    const float OutlineStep = 1 / 64f;

    readonly record struct Key(TextFont Font, ushort Glyph, int Size, int Outline, int Drop);

    static readonly Dictionary<Key, GlyphImage> Known = [];

    /// <param name="outlineWidth">Width of a line around the letter; both are drawn in one colour.</param>
    /// <param name="outlineExtrusion">How far that is repeated below.</param>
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
        if (!Known.TryGetValue(key, out var image) || !(image.IsEmpty || image.Region.IsValid))
            Known[key] = image = Draw(key);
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
        var region = Atlas.Add((int)width, (int)height, canvas =>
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

    /// <summary>Smileys and the like may have no outline but come as small pictures.</summary>
    static GlyphImage DrawColourGlyph(Key key, float fontSizeInPixels)
    {
        using var picture = key.Font.GetColourGlyph(key.Glyph, fontSizeInPixels, out var bounds);
        if (bounds.IsEmpty)
            return default;
        var (width, height) = ((int)MathF.Ceiling(bounds.Width), (int)MathF.Ceiling(bounds.Height));
        var region = Atlas.Add(width, height, canvas =>
        {
            using var paint = new SKPaint { IsAntialias = true };
            canvas.DrawText(picture, -bounds.Left, -bounds.Top, paint);
        });
        var area = new Rect(bounds.Left, -bounds.Top - height, width, height);
        return new(region, area.Scaled(1 / fontSizeInPixels), HasOwnColours: true);
    }
}
