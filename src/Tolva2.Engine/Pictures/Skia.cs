using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>The engine's values for Skia.</summary>
static class Skia
{
    public static SKColor Colour(Colour colour) => Colour(colour.ToRgba());

    public static SKColor Colour(uint rgba) =>
        new((byte)(rgba >> 24), (byte)(rgba >> 16), (byte)(rgba >> 8), (byte)rgba);

    /// <summary>What is drawn on it stands on the page at once.</summary>
    public static SKSurface SurfaceOf(BitmapTexture page) =>
        SKSurface.Create(InfoOf(page), PixelsOf(page), InfoOf(page).RowBytes);

    /// <summary>Draws all over a page.</summary>
    public static void DrawInto(BitmapTexture page, Action<Drawing> draw)
    {
        using var surface = SurfaceOf(page);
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

    static SKImageInfo InfoOf(BitmapTexture page) =>
        new(page.Width, page.Height, SKColorType.Rgba8888, SKAlphaType.Premul);

    static nint PixelsOf(BitmapTexture page) =>
        Marshal.UnsafeAddrOfPinnedArrayElement(page.Pixels, 0);
}
