using SkiaSharp;
using Tolva2.Stage;

namespace Tolva2.Tests.Engine;

/// <summary>A real window, for what only a picture shows.</summary>
static class TestWindow
{
    const double FrameSeconds = 1.0 / 60;

    /// <summary>False where there is no screen.</summary>
    public static bool TryOpen(int width, int height)
    {
        try
        {
            VirtualDisplay.OpenGameWindow((width, height));
            return true;
        }
        catch (StageException)
        {
            return false;
        }
    }

    /// <summary>What the next frame shows.</summary>
    public static SKBitmap TakeScreenshot()
    {
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.png");
        GameWindow.RequestScreenshot(file);
        GameWindow.RunFrame(FrameSeconds);
        var picture = SKBitmap.Decode(file);
        File.Delete(file);
        return picture;
    }

    public static SKBitmap? Draw(int width, int height, Action buildScene)
    {
        if (!TryOpen(width, height))
            return null;
        buildScene();
        var picture = TakeScreenshot();
        GameWindow.Close();
        return picture;
    }
}
