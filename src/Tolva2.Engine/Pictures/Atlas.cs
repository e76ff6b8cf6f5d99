using System.Diagnostics;
using System.Numerics;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>A part of a page, by its texture coordinates; it holds until the page is cleared.</summary>
public readonly record struct TextureRegion(BitmapTexture Texture, Vector2 Min, Vector2 Max)
{
    internal int ClearCountWhenDrawn { get; init; }

    /// <summary>The gathering in which it was drawn.</summary>
    internal int SinglePageNumber { get; init; }

    internal bool IsValid =>
        Texture.ClearCount == ClearCountWhenDrawn
        && (!Atlas.UsesSinglePage || SinglePageNumber == Atlas.SinglePageNumber);

    /// <summary>A part of the part, by shares of it from the upper left corner.</summary>
    public TextureRegion Part(float left, float top, float right, float bottom) =>
        this with
        {
            Min = Min + (Max - Min) * new Vector2(left, top),
            Max = Min + (Max - Min) * new Vector2(right, bottom),
        };
}

/// <summary>
/// Packs everything that is drawn in code, pictures and letters alike, into a few pages, so that it can be shown with few
/// draw calls. What was not shown for longest makes room for what is new; shown again, it is drawn again.
/// </summary>
public static class Atlas
{
    public const int PageSize = 2048;

    /// <summary>A page takes 16 MB, and as much on the graphics card.</summary>
    const int MaxPages = 4;
    internal const int GapPixels = 2;

    /// <summary>A frame has 16, and at most one picture is drawn beyond this.</summary>
    const double PredrawMillisecondsPerFrame = 2;

    static readonly List<AtlasPage> Pages = [];

    /// <summary>Where things are gathered, as it was when that began.</summary>
    static (AtlasPage Page, int Clearing)? _singlePage;

    /// <summary>Something found no room there, so that the next gathering begins on another page.</summary>
    static bool _isSinglePageFull;

    /// <summary>
    /// Pixels of the window for one unit of the canvas. Changing it draws everything anew, so while a window is being
    /// resized it waits for the end.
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

    /// <summary>Grows whenever regions that were handed out are no longer valid.</summary>
    public static int InvalidationCount { get; private set; }

    internal static bool UsesSinglePage { get; private set; }

    internal static int SinglePageNumber { get; private set; }

    public static IEnumerable<BitmapTexture> PageTextures => Pages.Select(page => page.Texture);

    /// <summary>A place that is white all over: plain areas that use it are sent together with pictures and texts.</summary>
    public static TextureRegion WhiteRegion =>
        Picture
            .GetOrMake("White", 8, 8, drawing => drawing.Fill(Shape.Box(0, 0, 8, 8), Colour.White))
            .GetRegion()
            .Part(0.25f, 0.25f, 0.75f, 0.75f);

    /// <summary>
    /// From now on all that is shown comes together on one page, as far as there is room, also what stands on others already. Screens
    /// of very many pictures scatter what a match shows, and each change of the page costs it a draw call.
    /// </summary>
    public static void StartUsingSinglePage()
    {
        UsesSinglePage = true;
        InvalidationCount++;
        if (
            !_isSinglePageFull
            && _singlePage is var (last, clearing)
            && last.Texture.ClearCount == clearing
        )
            return;
        _isSinglePageFull = false;
        var page = Pages.Find(page => page.IsEmpty) ?? ClearOldestPage();
        _singlePage = page is null ? null : (page, page.Texture.ClearCount);
        SinglePageNumber++;
    }

    /// <summary>What is shown may stand anywhere again.</summary>
    public static void StopUsingSinglePage() => UsesSinglePage = false;

    /// <summary>
    /// A routine that draws pictures before anybody asks for them, a little in each frame in which the player does nothing.
    /// </summary>
    /// <param name="longestSide">How wide or high they will be shown, in units of the canvas.</param>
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

    /// <summary>
    /// A routine that makes all pages, one in a frame. A page takes long, which is not seen while a game loads, but later in a match.
    /// </summary>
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

    /// <summary>Whole pixels for a picture of this size, made smaller when it is larger than a page.</summary>
    internal static (int Width, int Height) FitToPage(Vector2 size)
    {
        size *= Math.Min(1, (PageSize - GapPixels) / Math.Max(size.X, size.Y));
        return (Math.Max(1, (int)MathF.Round(size.X)), Math.Max(1, (int)MathF.Round(size.Y)));
    }

    /// <summary>Draws into a free place of this size in pixels; what is larger than a page is cut off.</summary>
    internal static TextureRegion Add(int width, int height, Action<SKCanvas> draw)
    {
        (width, height) = (
            Math.Min(width, PageSize - GapPixels),
            Math.Min(height, PageSize - GapPixels)
        );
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
        if (UsesSinglePage && _singlePage is var (meeting, _))
        {
            if (meeting.TryAllocate(width, height, out var x, out var y))
                return (meeting, x, y);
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

    /// <summary>Empties the page that was not shown for longest; none when all are part of this frame, or none is there.</summary>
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
