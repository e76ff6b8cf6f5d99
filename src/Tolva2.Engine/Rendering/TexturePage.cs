namespace Tolva2.Engine;

/// <summary>Pixels in memory that the renderer keeps a copy of on the graphics card, sent again when they changed.</summary>
public sealed class TexturePage(int width, int height)
{
    public int Width => width;

    public int Height => height;

    /// <summary>Four bytes a pixel, red first, straight alpha, the upper row first.</summary>
    public byte[] Pixels { get; } = new byte[width * height * 4];

    /// <summary>Grows with each change.</summary>
    public int Version { get; private set; }

    public void MarkChanged() => Version++;
}
