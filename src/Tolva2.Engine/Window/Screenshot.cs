using System.Runtime.InteropServices;
using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Writes what the window shows to a file.</summary>
static unsafe partial class Screenshot
{
    const int ReadFramebuffer = 0x8CA8;
    const int DrawFramebuffer = 0x8CA9;
    const int ColourBuffer = 0x4000;

    public static void Save(string path)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var copy = Raylib.LoadRenderTexture(width, height);
        // The window has several samples for each pixel; only a copy of it joins them.
        Rlgl.BindFramebuffer(ReadFramebuffer, 0);
        Rlgl.BindFramebuffer(DrawFramebuffer, copy.Id);
        CopyPixels(0, 0, width, height, 0, 0, width, height, ColourBuffer);
        Rlgl.DisableFramebuffer();
        var image = Raylib.LoadImageFromTexture(copy.Texture);
        Raylib.ImageFlipVertical(&image);
        Raylib.ImageFormat(&image, PixelFormat.UncompressedR8G8B8);
        if (!Raylib.ExportImage(image, path))
            Log.Error($"The picture {path} could not be written");
        Raylib.UnloadImage(image);
        Raylib.UnloadRenderTexture(copy);
    }

    [LibraryImport(Raylib.NativeLibName, EntryPoint = "rlBlitFramebuffer")]
    private static partial void CopyPixels(
        int fromX,
        int fromY,
        int fromWidth,
        int fromHeight,
        int toX,
        int toY,
        int toWidth,
        int toHeight,
        int buffers
    );
}
