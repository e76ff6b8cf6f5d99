namespace Tolva2.Engine;

/// <summary>Pixels in memory that the renderer keeps a copy of on the graphics card; changed rows are sent again.</summary>
public sealed class BitmapTexture(int width, int height) : Texture
{
    public override int Width => width;

    public override int Height => height;

    /// <summary>Four bytes a pixel, red first, colours already multiplied by their alpha, the upper row first.</summary>
    public byte[] Pixels { get; private set; } =
        GC.AllocateArray<byte>(width * height * 4, pinned: true);

    /// <summary>A page of its own for one drawing, as a pattern that repeats needs it.</summary>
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

    /// <summary>The last frame that showed something of this page.</summary>
    internal long LastUsedFrame { get; set; }

    /// <summary>Grows whenever everything on the page was removed.</summary>
    internal int ClearCount { get; private set; }

    /// <summary>The rows that changed since the renderer asked last; empty when none did.</summary>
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

    /// <summary>Nothing is left of the page, though many may still remember their place on it.</summary>
    internal void DiscardPixels()
    {
        Pixels = [];
        ClearCount++;
        Dispose();
    }

    internal void MarkUploaded() => ChangedRows = (0, 0);
}
