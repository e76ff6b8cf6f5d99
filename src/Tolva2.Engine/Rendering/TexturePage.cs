namespace Tolva2.Engine;

/// <summary>Pixels in memory that the renderer keeps a copy of on the graphics card; changed rows are sent again.</summary>
public sealed class TexturePage(int width, int height) : Texture
{
    public override int Width => width;

    public override int Height => height;

    /// <summary>Four bytes a pixel, red first, colours already multiplied by their alpha, the upper row first.</summary>
    public byte[] Pixels { get; private set; } =
        GC.AllocateArray<byte>(width * height * 4, pinned: true);

    /// <summary>A page of its own for one drawing, as a pattern that repeats needs it.</summary>
    public static TexturePage Draw(
        int width,
        int height,
        Action<Drawing> draw,
        bool repeats = false
    )
    {
        var page = new TexturePage(width, height) { Repeats = repeats };
        Skia.DrawInto(page, draw);
        return page;
    }

    /// <summary>The last frame that showed something of this page.</summary>
    internal long LastUse { get; set; }

    /// <summary>Grows whenever everything on the page was removed.</summary>
    internal int Clearings { get; private set; }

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
        Clearings++;
        MarkChanged(0, height);
    }

    /// <summary>Nothing is left of the page, though many may still remember their place on it.</summary>
    internal void GiveBack()
    {
        Pixels = [];
        Clearings++;
        Dispose();
    }

    internal void MarkSent() => ChangedRows = (0, 0);
}
