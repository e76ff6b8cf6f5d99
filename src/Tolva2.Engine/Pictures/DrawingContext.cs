using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>Draws shapes, texts and photos into a picture. The origin is the upper left corner, and y runs down.</summary>
public sealed class DrawingContext
{
    readonly SKCanvas _canvas;

    internal DrawingContext(SKCanvas canvas, Vector2 size)
    {
        _canvas = canvas;
        (Width, Height) = (size.X, size.Y);
    }

    public float Width { get; }

    public float Height { get; }

    public void Fill(Shape shape, Colour colour)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = SkiaUtils.ToSkiaColour(colour),
        };
        _canvas.DrawPath(shape.Path, paint);
    }

    /// <summary>Fills the shape with a vertical gradient.</summary>
    public void Fill(Shape shape, Colour top, Colour bottom)
    {
        var bounds = shape.Path.Bounds;
        using var shader = SKShader.CreateLinearGradient(
            new(0, bounds.Top),
            new(0, bounds.Bottom),
            [SkiaUtils.ToSkiaColour(top), SkiaUtils.ToSkiaColour(bottom)],
            SKShaderTileMode.Clamp
        );
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        _canvas.DrawPath(shape.Path, paint);
    }

    /// <summary>Fills the shape with a gradient from its centre to its edge. On a flat ellipse, the gradient is as flat.</summary>
    public void FillRadialGradient(Shape shape, Colour inner, Colour outer)
    {
        var bounds = shape.Path.Bounds;
        using var shader = SKShader.CreateRadialGradient(
            SKPoint.Empty,
            radius: 1,
            [SkiaUtils.ToSkiaColour(inner), SkiaUtils.ToSkiaColour(outer)],
            colorPos: null,
            SKShaderTileMode.Clamp,
            SKMatrix
                .CreateScale(bounds.Width / 2, bounds.Height / 2)
                .PostConcat(SKMatrix.CreateTranslation(bounds.MidX, bounds.MidY))
        );
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        _canvas.DrawPath(shape.Path, paint);
    }

    public void Stroke(Shape shape, Colour colour, float width)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = width,
            StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = SKStrokeCap.Round,
            Color = SkiaUtils.ToSkiaColour(colour),
        };
        _canvas.DrawPath(shape.Path, paint);
    }

    /// <summary>Draws a blurred copy of the shape, moved down by offsetY. Call this before drawing the shape itself.</summary>
    public void DrawShadow(Shape shape, Colour colour, float blur, float offsetY)
    {
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = SkiaUtils.ToSkiaColour(colour),
            MaskFilter = filter,
        };
        _canvas.Save();
        _canvas.Translate(0, offsetY);
        _canvas.DrawPath(shape.Path, paint);
        _canvas.Restore();
    }

    /// <summary>Draws a text into a box. It shrinks to fit if the style has a <see cref="TextStyle.MinFontSize"/>.</summary>
    public void Text(string text, TextStyle style, float x, float y, float width, float height)
    {
        var layout = new TextLayout();
        layout.Set(text, style, width, height);
        var textScale = layout.FontSize / style.Size;
        var letters = new List<Shape>();
        foreach (var letter in layout.Letters)
            if (letter.Font?.GetOutline(letter.Glyph, letter.Size) is { } outline)
                letters.Add(
                    new Shape(outline).Transformed(
                        x + letter.Position.X,
                        y + height - letter.Position.Y
                    )
                );
        if (style.OutlineColour is { } outlineColour)
            foreach (var letter in letters)
            {
                Stroke(letter, outlineColour, style.OutlineWidth * textScale);
                Stroke(
                    letter.Transformed(0, style.OutlineExtrusion * textScale),
                    outlineColour,
                    style.OutlineWidth * textScale
                );
            }
        foreach (var letter in letters)
            Fill(letter, style.Colour, style.Colour * style.BottomTint);
    }

    /// <summary>Draws a photo, stretched to fill the box.</summary>
    public void Show(Photo photo, float x, float y, float width, float height) =>
        photo.Draw(_canvas, SKRect.Create(x, y, width, height));

    /// <summary>Runs the callback. Whatever it draws outside the shape is cut off.</summary>
    public void DrawInside(Shape shape, Action draw)
    {
        _canvas.Save();
        _canvas.ClipPath(shape.Path, SKClipOperation.Intersect, antialias: true);
        draw();
        _canvas.Restore();
    }

    /// <summary>Draws another picture, whose upper left corner is the origin.</summary>
    public void Draw(Picture picture) => picture.Draw(_canvas);

    /// <summary>Runs the callback with the origin moved to this position. Its drawings are scaled and turned clockwise.</summary>
    public void DrawAt(Vector2 position, Action draw, float scale = 1, float degrees = 0)
    {
        _canvas.Save();
        _canvas.Translate(position.X, position.Y);
        _canvas.RotateDegrees(degrees);
        _canvas.Scale(scale);
        draw();
        _canvas.Restore();
    }
}
