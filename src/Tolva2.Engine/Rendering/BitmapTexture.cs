namespace Tolva2.Engine;

/// <summary>Texture with pixels in memory. The renderer copies them to the graphics card whenever they change.</summary>
public sealed class BitmapTexture(int width, int height) : Texture
{
    public override int Width => width;

    public override int Height => height;

    /// <summary>Red, green, blue and alpha of each pixel, one byte each, premultiplied. The first row is at the top.</summary>
    public byte[] Pixels { get; private set; } =
        GC.AllocateArray<byte>(width * height * 4, pinned: true);

    /// <summary>Creates a texture with a single drawing on it. Patterns need this: a part of the atlas cannot repeat.</summary>
    public static BitmapTexture Draw(
        int width,
        int height,
        Action<DrawingContext> draw,
        bool repeats = false
    )
    {
        var page = new BitmapTexture(width, height) { Repeats = repeats };
        SkiaUtils.DrawOnTexture(page, draw);
        return page;
    }

    /// <summary>Number of the last frame that showed a part of this texture.</summary>
    internal long LastUsedFrame { get; set; }

    /// <summary>How often the texture was cleared. Drawings from before the last clearing are gone.</summary>
    internal int ClearCount { get; private set; }

    /// <summary>Rows that changed since the last upload, without the row at End. Empty if First is not below End.</summary>
    internal (int First, int End) ChangedRows { get; private set; }

    public void MarkChanged(int firstRow, int endRow) =>
        ChangedRows =
            ChangedRows.First >= ChangedRows.End
                ? (firstRow, endRow)
                : (Math.Min(firstRow, ChangedRows.First), Math.Max(endRow, ChangedRows.End));

    internal void Clear()
    {
        Array.Clear(Pixels);
        ClearCount++;
        MarkChanged(0, height);
    }

    /// <summary>Frees the pixels in memory and on the graphics card. The texture must not be drawn any more.</summary>
    internal void DiscardPixels()
    {
        Pixels = [];
        ClearCount++;
        Dispose();
    }

    internal void MarkUploaded() => ChangedRows = (0, 0);
}
