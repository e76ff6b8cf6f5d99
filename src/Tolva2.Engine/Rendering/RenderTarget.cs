namespace Tolva2.Engine;

/// <summary>
/// Texture into which a camera draws, so that an element or a mesh can show the picture. Width and height are in canvas units.
/// The number of pixels follows from the size of the window.
/// </summary>
public sealed class RenderTarget(int width, int height) : Texture
{
    public override int Width => width;

    public override int Height => height;

    internal uint FramebufferId { get; set; }

    internal (int Width, int Height) AllocatedSizeInPixels { get; set; }

    internal (int Width, int Height) RequiredSizeInPixels
    {
        get
        {
            var scale = Atlas.PixelsPerCanvasUnit;
            return ((int)MathF.Ceiling(width * scale), (int)MathF.Ceiling(height * scale));
        }
    }
}
