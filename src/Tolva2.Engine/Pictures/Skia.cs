using SkiaSharp;

namespace Tolva2.Engine;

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
