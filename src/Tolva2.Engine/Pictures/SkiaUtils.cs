using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>Helpers for Skia, the library that draws pictures.</summary>
static class SkiaUtils
{
    public static SKColor ToSkiaColour(Colour colour) => ToSkiaColour(colour.ToRgba());

    public static SKColor ToSkiaColour(uint rgba) =>
        new((byte)(rgba >> 24), (byte)(rgba >> 16), (byte)(rgba >> 8), (byte)rgba);

    /// <summary>Returns a surface that draws directly into the pixels of the texture.</summary>
    public static SKSurface MakeSurface(BitmapTexture texture) =>
        SKSurface.Create(
            GetImageInfo(texture),
            GetPixelPointer(texture),
            GetImageInfo(texture).RowBytes
        );

    /// <summary>Draws on the whole texture. One unit is one pixel.</summary>
    public static void DrawOnTexture(BitmapTexture texture, Action<DrawingContext> draw)
    {
        using var surface = MakeSurface(texture);
        draw(new(surface.Canvas, new(texture.Width, texture.Height)));
        texture.MarkChanged(0, texture.Height);
    }

    public static void SavePng(string path, SKSurface surface)
    {
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    static SKImageInfo GetImageInfo(BitmapTexture texture) =>
        new(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Premul);

    static nint GetPixelPointer(BitmapTexture texture) =>
        Marshal.UnsafeAddrOfPinnedArrayElement(texture.Pixels, 0);
}
