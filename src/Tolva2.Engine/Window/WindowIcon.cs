using Raylib_cs;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>The game's icon in the title bar and the taskbar, in all sizes that a system may need.</summary>
public static unsafe class WindowIcon
{
    const int HeaderLength = 6;
    const int EntryLength = 16;

    static readonly int[] Sizes = [16, 24, 32, 48, 64, 128, 256];

    /// <summary>Saves the icon as an ICO file, which is built into the program for Windows.</summary>
    public static void Save(Picture picture, string path)
    {
        var images = Array.ConvertAll(Sizes, size => EncodePng(picture, size));
        using var file = new BinaryWriter(File.Create(path));
        file.Write((short)0);
        file.Write((short)1);
        file.Write((short)Sizes.Length);
        var place = HeaderLength + Sizes.Length * EntryLength;
        for (var i = 0; i < Sizes.Length; i++)
        {
            // The file format stores a size of 256 as 0, which is just what the cast makes of it.
            file.Write((byte)Sizes[i]);
            file.Write((byte)Sizes[i]);
            file.Write((short)0);
            file.Write((short)1);
            file.Write((short)32);
            file.Write(images[i].Length);
            file.Write(place);
            place += images[i].Length;
        }
        foreach (var image in images)
            file.Write(image);
    }

    internal static void Show(Picture picture)
    {
        var bitmaps = Array.ConvertAll(Sizes, size => Render(picture, size));
        var images = Array.ConvertAll(bitmaps, bitmap => new Raylib_cs.Image
        {
            Data = (void*)bitmap.GetPixels(),
            Width = bitmap.Width,
            Height = bitmap.Height,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR8G8B8A8,
        });
        fixed (Raylib_cs.Image* first = images)
            Raylib.SetWindowIcons(first, images.Length);
        foreach (var bitmap in bitmaps)
            bitmap.Dispose();
    }

    static byte[] EncodePng(Picture picture, int size)
    {
        using var bitmap = Render(picture, size);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    static SKBitmap Render(Picture picture, int size)
    {
        var scale = size / picture.Size.X;
        using var surface = picture.Render(scale);
        var info = new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var bitmap = new SKBitmap(info);
        var (left, top) = (
            (int)(picture.Overhang.Left * scale),
            (int)(picture.Overhang.Top * scale)
        );
        surface.ReadPixels(info, bitmap.GetPixels(), info.RowBytes, left, top);
        return bitmap;
    }
}
