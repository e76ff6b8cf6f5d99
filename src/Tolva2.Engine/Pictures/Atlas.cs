using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>A part of a page, by its texture coordinates.</summary>
public readonly record struct PageRegion(TexturePage Page, Vector2 Min, Vector2 Max);

/// <summary>
/// Packs everything that is drawn in code, pictures and letters alike, into a few pages, so that it can be shown with few
/// draw calls. When the pages are full or the window changes its size, all of it is drawn anew as it is asked for.
/// </summary>
public static class Atlas
{
    const int PageSize = 2048;
    const int MostPages = 8;
    const int Gap = 2;

    static readonly List<Shelves> Pages = [];

    /// <summary>Pixels of the window for one unit of the canvas.</summary>
    public static float PixelsPerUnit
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Clear();
        }
    } = 1;

    /// <summary>Grows whenever regions that were handed out are no longer valid.</summary>
    public static int Generation { get; private set; }

    public static IEnumerable<TexturePage> AllPages => Pages.Select(page => page.Page);

    /// <summary>Draws into a free place of this size in pixels.</summary>
    internal static PageRegion Add(int width, int height, Action<SKCanvas> draw)
    {
        width = Math.Clamp(width, 1, PageSize);
        height = Math.Clamp(height, 1, PageSize);
        var (page, x, y) = FindPlace(width + Gap, height + Gap);
        page.Draw(x, y, width, height, draw);
        return new(
            page.Page,
            new Vector2(x, y) / PageSize,
            new Vector2(x + width, y + height) / PageSize
        );
    }

    /// <summary>Starts anew before a frame when the last one filled the pages.</summary>
    internal static void BeginFrame()
    {
        if (Pages.Count > MostPages)
            Clear();
    }

    internal static void Clear()
    {
        Pages.Clear();
        Generation++;
    }

    static (Shelves Page, int X, int Y) FindPlace(int width, int height)
    {
        foreach (var page in Pages)
            if (page.TryPlace(width, height, out var x, out var y))
                return (page, x, y);
        var added = new Shelves();
        Pages.Add(added);
        added.TryPlace(width, height, out var newX, out var newY);
        return (added, newX, newY);
    }

    /// <summary>A page filled in rows of similar height.</summary>
    sealed class Shelves
    {
        readonly List<(int Y, int Height, int Used)> _shelves = [];
        int _top;

        public TexturePage Page { get; } = new(PageSize, PageSize);

        public bool TryPlace(int width, int height, out int x, out int y)
        {
            for (var i = 0; i < _shelves.Count; i++)
            {
                var (top, tall, used) = _shelves[i];
                if (height > tall || height < tall * 0.7f || used + width > PageSize)
                    continue;
                _shelves[i] = (top, tall, used + width);
                (x, y) = (used, top);
                return true;
            }
            (x, y) = (0, _top);
            if (_top + height > PageSize)
                return false;
            _shelves.Add((_top, height, width));
            _top += height;
            return true;
        }

        public void Draw(int x, int y, int width, int height, Action<SKCanvas> draw)
        {
            var info = new SKImageInfo(
                PageSize,
                PageSize,
                SKColorType.Rgba8888,
                SKAlphaType.Premul
            );
            var pixels = Marshal.UnsafeAddrOfPinnedArrayElement(Page.Pixels, 0);
            using var surface = SKSurface.Create(info, pixels, info.RowBytes);
            var canvas = surface.Canvas;
            canvas.ClipRect(SKRect.Create(x, y, width, height));
            canvas.Translate(x, y);
            draw(canvas);
            canvas.Flush();
            Page.MarkChanged(y, y + height);
        }
    }
}
