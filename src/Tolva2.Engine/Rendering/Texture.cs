namespace Tolva2.Engine;

/// <summary>Something with pixels that can be put on triangles.</summary>
public abstract class Texture : IDisposable
{
    public abstract int Width { get; }

    public abstract int Height { get; }

    /// <summary>Coordinates beyond the edge begin again at the other side.</summary>
    public bool Repeats { get; init; }

    /// <summary>Its number on the graphics card; 0 until it is there.</summary>
    internal uint GpuId { get; set; }

    /// <summary>Gives back what the graphics card holds of it.</summary>
    public void Dispose() => GraphicsDevice.Free(this);
}
