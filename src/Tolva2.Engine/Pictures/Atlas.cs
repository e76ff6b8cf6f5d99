using System.Diagnostics;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>A rectangle on a page of the atlas, in texture coordinates. (0, 0) is the page's upper left corner.</summary>
public readonly record struct TextureRegion(BitmapTexture Texture, Vector2 Min, Vector2 Max)
{
    internal int ClearCountWhenDrawn { get; init; }

    /// <summary><see cref="Atlas.SinglePageNumber"/> when the region was drawn, or 0 outside single-page mode.</summary>
    internal int SinglePageNumber { get; init; }

    /// <summary>Whether the region still holds its drawing and, in single-page mode, is on the current single page.</summary>
    internal bool IsValid =>
        Texture.ClearCount == ClearCountWhenDrawn
        && (!Atlas.UsesSinglePage || SinglePageNumber == Atlas.SinglePageNumber);

    /// <summary>Returns a part of this region. Its edges are fractions of the size, from the upper left corner.</summary>
    public TextureRegion GetPart(float left, float top, float right, float bottom) =>
        this with
        {
            Min = Min + (Max - Min) * new Vector2(left, top),
            Max = Min + (Max - Min) * new Vector2(right, bottom),
        };
}

/// <summary>
/// Packs pictures and letters into a few large textures, called pages, so that they need few draw calls. If all pages are full,
/// the one that was not shown for the longest time is cleared. What was on it is drawn again when it is needed.
/// </summary>
public static class Atlas
{
    public const int PageSize = 2048;

    /// <summary>How many pages exist before old ones are cleared. Each takes 16 MB in memory and on the graphics card.</summary>
    const int MaxPages = 4;

    /// <summary>Empty pixels to the right of each drawing and below it, so that drawings do not bleed into each other.</summary>
    internal const int GapPixels = 2;

    /// <summary>Time in each frame for drawing pictures in advance. The last picture of a frame may exceed it.</summary>
    const double PredrawMillisecondsPerFrame = 2;

    static readonly List<AtlasPage> Pages = [];

    /// <summary>The page of single-page mode, and how often it had been cleared before. Null if no page was free.</summary>
    static (AtlasPage Page, int ClearCountWhenChosen)? _singlePage;

    /// <summary>
    /// Whether something did not fit on the single page. Single-page mode then starts with another one next time.
    /// </summary>
    static bool _isSinglePageFull;

    /// <summary>
    /// Window pixels per canvas unit. A new value discards all pages, so set it only after the player has finished resizing the
    /// window.
    /// </summary>
    public static float PixelsPerCanvasUnit
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var page in Pages)
                page.Texture.DiscardPixels();
            Pages.Clear();
            _singlePage = null;
            InvalidationCount++;
        }
    } = 1;

    /// <summary>Grows whenever regions become invalid. Code that caches quads must then make them again.</summary>
    public static int InvalidationCount { get; private set; }

    internal static bool UsesSinglePage { get; private set; }

    /// <summary>Grows whenever single-page mode starts with another page.</summary>
    internal static int SinglePageNumber { get; private set; }

    public static IEnumerable<BitmapTexture> PageTextures => Pages.Select(page => page.Texture);

    /// <summary>A plain white region. Solid areas that use it share draw calls with pictures and texts.</summary>
    public static TextureRegion WhiteRegion =>
        Picture
            .GetOrMake("White", 8, 8, drawing => drawing.Fill(Shape.Box(0, 0, 8, 8), Colour.White))
            .GetRegion()
            .GetPart(0.25f, 0.25f, 0.75f, 0.75f);

    /// <summary>
    /// Starts single-page mode: everything that is shown is drawn on the same page until it is full, even if another page has it
    /// already. Called when a match starts, because pictures on several pages would cost extra draw calls in each frame.
    /// </summary>
    public static void StartUsingSinglePage()
    {
        UsesSinglePage = true;
        InvalidationCount++;
        if (
            !_isSinglePageFull
            && _singlePage is var (last, clearCountWhenChosen)
            && last.Texture.ClearCount == clearCountWhenChosen
        )
            return;
        _isSinglePageFull = false;
        var page = Pages.Find(page => page.IsEmpty) ?? ClearOldestPage();
        _singlePage = page is null ? null : (page, page.Texture.ClearCount);
        SinglePageNumber++;
    }

    /// <summary>Ends single-page mode: pictures can be on any page again.</summary>
    public static void StopUsingSinglePage() => UsesSinglePage = false;

    /// <summary>
    /// Coroutine that draws pictures before they are needed, a few per frame. It pauses while the player holds the pointer down.
    /// </summary>
    /// <param name="longestSide">
    /// Width or height at which the pictures will be shown, whichever is larger, in canvas units.
    /// </param>
    public static IEnumerator<Wait> PredrawPictures(
        IEnumerable<Picture> pictures,
        float longestSide
    )
    {
        var start = 0L;
        foreach (var picture in pictures)
        {
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > PredrawMillisecondsPerFrame)
            {
                do yield return Wait.NextFrame;
                while (Input.IsPointerDown);
                start = Stopwatch.GetTimestamp();
            }
            picture.GetRegion(longestSide / Math.Max(picture.Size.X, picture.Size.Y));
        }
    }

    /// <summary>Coroutine that creates all pages, one per frame. This is slow, so it runs on the loading screen.</summary>
    public static IEnumerator<Wait> AllocatePages()
    {
        while (Pages.Count < MaxPages)
        {
            var page = new AtlasPage(PageSize);
            Pages.Add(page);
            GraphicsDevice.PrepareToDraw(page.Texture);
            yield return Wait.NextFrame;
        }
    }

    /// <summary>Rounds a size to whole pixels. A size larger than a page is scaled down to fit.</summary>
    internal static (int Width, int Height) FitToPage(Vector2 size)
    {
        size *= Math.Min(1, (PageSize - GapPixels) / Math.Max(size.X, size.Y));
        return (Math.Max(1, (int)MathF.Round(size.X)), Math.Max(1, (int)MathF.Round(size.Y)));
    }

    /// <summary>
    /// Reserves free space of this size in pixels, draws into it and returns its region. Whatever does not fit on a page is cut
    /// off.
    /// </summary>
    internal static TextureRegion AllocateAndDraw(int width, int height, Action<SKCanvas> draw)
    {
        width = Math.Min(width, PageSize - GapPixels);
        height = Math.Min(height, PageSize - GapPixels);
        var (page, x, y) = AllocateSpace(width + GapPixels, height + GapPixels);
        page.Draw(x, y, width, height, draw);
        page.Texture.LastUsedFrame = Clock.FrameNumber;
        return new(
            page.Texture,
            new Vector2(x, y) / PageSize,
            new Vector2(x + width, y + height) / PageSize
        )
        {
            ClearCountWhenDrawn = page.Texture.ClearCount,
            SinglePageNumber = UsesSinglePage ? SinglePageNumber : 0,
        };
    }

    static (AtlasPage Page, int X, int Y) AllocateSpace(int width, int height)
    {
        if (UsesSinglePage && _singlePage is var (singlePage, _))
        {
            if (singlePage.TryAllocate(width, height, out var x, out var y))
                return (singlePage, x, y);
            _isSinglePageFull = true;
        }
        foreach (var page in Pages)
            if (page.TryAllocate(width, height, out var x, out var y))
                return (page, x, y);
        var empty = Pages.Count < MaxPages ? null : ClearOldestPage();
        if (empty is null)
            Pages.Add(empty = new(PageSize));
        empty.TryAllocate(width, height, out var newX, out var newY);
        return (empty, newX, newY);
    }

    /// <summary>
    /// Clears and returns the page that was not shown for the longest time. Returns null if there are no pages, or if the current
    /// frame uses all of them.
    /// </summary>
    static AtlasPage? ClearOldestPage()
    {
        var oldest = Pages.MinBy(page => page.Texture.LastUsedFrame);
        if (oldest is null || oldest.Texture.LastUsedFrame == Clock.FrameNumber)
            return null;
        oldest.Clear();
        InvalidationCount++;
        return oldest;
    }
}
