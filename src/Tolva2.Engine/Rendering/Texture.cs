namespace Tolva2.Engine;

/// <summary>Something with pixels that can be put on triangles.</summary>
public abstract class Texture
{
    public abstract int Width { get; }

    public abstract int Height { get; }

    /// <summary>Coordinates beyond the edge begin again at the other side.</summary>
    public bool Repeats { get; init; }

    /// <summary>Its number on the graphics card; 0 until it is there.</summary>
    internal uint CardId { get; set; }
}

/// <summary>A picture that a camera draws, to be shown in the interface or in the world.</summary>
public sealed class RenderTarget(int width, int height) : Texture, IDisposable
{
    public override int Width => width;

    public override int Height => height;

    internal uint Framebuffer { get; set; }

    public void Dispose() => GraphicsCard.Free(this);
}
