using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>Draws into a file what a window would show, without a window; for tests and tools.</summary>
public static class Snapshot
{
    /// <param name="size">Size of the canvas; the picture has <see cref="Atlas.PixelsPerUnit"/> for each unit.</param>
    public static void SavePng(string path, DrawList list, Vector2 size, Colour background)
    {
        var scale = Atlas.PixelsPerUnit;
        var info = new SKImageInfo((int)(size.X * scale), (int)(size.Y * scale));
        using var surface = SKSurface.Create(info);
        surface.Canvas.Clear(Skia.Colour(background));
        surface.Canvas.Translate(0, info.Height);
        surface.Canvas.Scale(scale, -scale);
        foreach (var run in list.Runs)
            Draw(surface.Canvas, list, run);
        Skia.SavePng(path, surface);
    }

    static void Draw(SKCanvas canvas, DrawList list, DrawList.Run run)
    {
        using var paint = new SKPaint { Color = SKColors.White };
        using var image = run.Page is TexturePage page ? ImageOf(page) : null;
        if (image is not null)
            paint.Shader = image.ToShader(
                SKShaderTileMode.Clamp,
                SKShaderTileMode.Clamp,
                new SKSamplingOptions(SKFilterMode.Linear)
            );
        var pageSize = run.Page is null
            ? Vector2.One
            : new Vector2(run.Page.Width, run.Page.Height);
        var (places, textures) = (new SKPoint[run.IndexCount], new SKPoint[run.IndexCount]);
        var colours = new SKColor[run.IndexCount];
        for (var i = 0; i < run.IndexCount; i++)
        {
            var corner = list.Vertices[list.Indices[run.FirstIndex + i]];
            var texture = corner.Texture * pageSize;
            places[i] = new(corner.Position.X, corner.Position.Y);
            textures[i] = new(texture.X, texture.Y);
            colours[i] = Skia.Colour(corner.Rgba);
        }
        canvas.Save();
        if (run.Clip is { } clip)
            canvas.ClipRect(new(clip.X, clip.Y, clip.Right, clip.Top));
        using var triangles = SKVertices.CreateCopy(
            SKVertexMode.Triangles,
            places,
            textures,
            colours
        );
        canvas.DrawVertices(triangles, SKBlendMode.Modulate, paint);
        canvas.Restore();
    }

    static SKImage ImageOf(TexturePage page)
    {
        var info = new SKImageInfo(
            page.Width,
            page.Height,
            SKColorType.Rgba8888,
            SKAlphaType.Premul
        );
        return SKImage.FromPixels(info, Marshal.UnsafeAddrOfPinnedArrayElement(page.Pixels, 0));
    }
}

/// <summary>The engine's values for Skia.</summary>
static class Skia
{
    public static SKColor Colour(Colour colour) => Colour(colour.ToRgba());

    public static SKColor Colour(uint rgba) =>
        new((byte)(rgba >> 24), (byte)(rgba >> 16), (byte)(rgba >> 8), (byte)rgba);

    /// <summary>Draws all over a page.</summary>
    public static void DrawInto(TexturePage page, Action<Drawing> draw)
    {
        var info = new SKImageInfo(
            page.Width,
            page.Height,
            SKColorType.Rgba8888,
            SKAlphaType.Premul
        );
        var pixels = System.Runtime.InteropServices.Marshal.UnsafeAddrOfPinnedArrayElement(
            page.Pixels,
            0
        );
        using var surface = SKSurface.Create(info, pixels, info.RowBytes);
        draw(new(surface.Canvas, new(page.Width, page.Height)));
        page.MarkChanged(0, page.Height);
    }

    public static void SavePng(string path, SKSurface surface)
    {
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }
}
