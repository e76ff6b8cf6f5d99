using SkiaSharp;
using Tolva2.Stage;

namespace Tolva2.Tests.Engine;

/// <summary>Opens a real window for tests that check what is drawn.</summary>
static class TestWindow
{
    const double FrameSeconds = 1.0 / 60;

    /// <summary>Returns false if there is no screen to open a window on.</summary>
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

    /// <summary>Runs one frame and returns a picture of the window.</summary>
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
