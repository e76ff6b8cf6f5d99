namespace Tolva2.Engine;

/// <summary>
/// A picture that a camera draws, to be shown in the interface or in the world. Its size is that on the canvas; it always has
/// as many pixels as the window needs.
/// </summary>
public sealed class RenderTarget(int width, int height) : Texture
{
    public override int Width => width;

    public override int Height => height;

    internal uint FramebufferId { get; set; }

    internal MultisampleFramebuffer? MultisampleFramebuffer { get; set; }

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
