using Raylib_cs;

namespace Tolva2.Engine;

/// <summary>Writes what the window shows to a file.</summary>
static unsafe class Screenshot
{
    public static void Save(string path)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var copy = Raylib.LoadRenderTexture(width, height);
        // With multisampling, the window has several samples per pixel. Copying them to a normal texture merges them.
        MultisampleFramebuffer.Resolve(0, copy.Id, (width, height));
        var image = Raylib.LoadImageFromTexture(copy.Texture);
        Raylib.ImageFlipVertical(&image);
        Raylib.ImageFormat(&image, PixelFormat.UncompressedR8G8B8);
        if (!Raylib.ExportImage(image, path))
            Log.Error($"The screenshot {path} was not saved");
        Raylib.UnloadImage(image);
        Raylib.UnloadRenderTexture(copy);
    }
}
