namespace Tolva2.Engine;

/// <summary>Base class for images that can be drawn on triangles.</summary>
public abstract class Texture : IDisposable
{
    public abstract int Width { get; }

    public abstract int Height { get; }

    /// <summary>Whether the texture repeats beyond its edges, instead of continuing with the colours at the edges.</summary>
    public bool Repeats { get; init; }

    /// <summary>Id of the texture on the graphics card, or 0 if it is not there.</summary>
    internal uint GpuId { get; set; }

    /// <summary>Frees the texture on the graphics card.</summary>
    public void Dispose() => GraphicsDevice.Free(this);
}
