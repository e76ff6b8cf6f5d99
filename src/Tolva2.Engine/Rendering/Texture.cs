namespace Tolva2.Engine;

/// <summary>Something with pixels that can be put on triangles.</summary>
public abstract class Texture : IDisposable
{
    public abstract int Width { get; }

    public abstract int Height { get; }

    /// <summary>Coordinates beyond the edge begin again at the other side.</summary>
    public bool Repeats { get; init; }

    /// <summary>Its number on the graphics card; 0 until it is there.</summary>
    internal uint CardId { get; set; }

    /// <summary>Gives back what the graphics card holds of it.</summary>
    public void Dispose() => GraphicsCard.Free(this);
}

/// <summary>
/// A picture that a camera draws, to be shown in the interface or in the world. Its size is that on the canvas; it always has
/// as many pixels as the window needs.
/// </summary>
public sealed class RenderTarget(int width, int height) : Texture
{
    public override int Width => width;

    public override int Height => height;

    internal uint Framebuffer { get; set; }

    internal SampledFrame? Samples { get; set; }

    internal (int Width, int Height) CardSize { get; set; }

    internal (int Width, int Height) PixelSize
    {
        get
        {
            var scale = Atlas.PixelsPerUnit;
            return ((int)MathF.Ceiling(width * scale), (int)MathF.Ceiling(height * scale));
        }
    }
}
