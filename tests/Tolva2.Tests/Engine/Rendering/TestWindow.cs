using SkiaSharp;
using Tolva2.Stage;

namespace Tolva2.Tests.Engine;

/// <summary>A real window, for what only a picture shows.</summary>
static class TestWindow
{
    const double Frame = 1.0 / 60;

    /// <summary>False where there is no screen.</summary>
    public static bool TryOpen(int width, int height)
    {
        try
        {
            VirtualScreen.OpenWindow((width, height));
            return true;
        }
        catch (StageException)
        {
            return false;
        }
    }

    /// <summary>What the next frame shows.</summary>
    public static SKBitmap Shoot()
    {
        var file = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.png");
        GameWindow.RequestScreenshot(file);
        GameWindow.RunFrame(Frame);
        var picture = SKBitmap.Decode(file);
        File.Delete(file);
        return picture;
    }

    public static SKBitmap? Draw(int width, int height, Action build)
    {
        if (!TryOpen(width, height))
            return null;
        build();
        var picture = Shoot();
        GameWindow.Close();
        return picture;
    }
}
