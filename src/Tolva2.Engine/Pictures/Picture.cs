using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>
/// An image that is drawn by code, measured in canvas units. It is drawn on the <see cref="Atlas"/> when it is first shown, in
/// the resolution that is needed there.
/// </summary>
public sealed class Picture
{
    /// <summary>Scales are rounded up to powers of this. Otherwise a growing picture would be redrawn in each frame.</summary>
    const float ScaleStepFactor = 1.19f;

    /// <summary>Enough for any screen. Without a limit, pictures that are no longer shown would fill the memory.</summary>
    const int MaxCachedPictures = 512;

    static readonly Dictionary<string, Picture> CachedPictures = [];

    readonly Action<DrawingContext> _draw;
    readonly Dictionary<int, TextureRegion> _regions = [];
    long _lastUse;
    bool _isNameClashLogged;

    Picture(string name, Vector2 size, Action<DrawingContext> draw)
    {
        Name = name;
        Size = size;
        _draw = draw;
    }

    public string Name { get; }

    public Vector2 Size { get; }

    /// <summary>Widths of the borders that are not stretched by <see cref="AddSlicedQuads"/>.</summary>
    public Insets SliceBorder { get; private init; }

    /// <summary>How far shadows and glows reach beyond <see cref="Size"/> on each side.</summary>
    public Insets Overhang { get; private init; }

    /// <summary>Resolution compared with that of the window. At 0.5, a pixel of the picture covers 2 x 2 pixels there.</summary>
    float ResolutionScale { get; init; }

    /// <summary>
    /// Returns the picture with this name, or makes it if there is none. A name must always come with the same draw callback.
    /// </summary>
    /// <param name="resolutionScale">
    /// Resolution compared with that of the window. Blurred glows look the same at 0.35, and are drawn much faster.
    /// </param>
    public static Picture GetOrMake(
        string name,
        float width,
        float height,
        Action<DrawingContext> draw,
        Insets sliceBorder = default,
        Insets overhang = default,
        float resolutionScale = 1
    )
    {
        if (!CachedPictures.TryGetValue(name, out var picture))
        {
            if (CachedPictures.Count >= MaxCachedPictures)
                ForgetOldestPictures();
            CachedPictures[name] = picture = new(name, new(width, height), draw)
            {
                SliceBorder = sliceBorder,
                Overhang = overhang,
                ResolutionScale = resolutionScale,
            };
        }
        else if (picture._draw.Method != draw.Method && !picture._isNameClashLogged)
        {
            picture._isNameClashLogged = true;
            Log.Error($"Two pictures are called '{name}', and only the first is shown");
        }
        picture._lastUse = Clock.FrameNumber;
        return picture;
    }

    /// <summary>Removes a picture from the cache, because it is no longer needed or must be made with other content.</summary>
    public static void RemoveFromCache(string name) => CachedPictures.Remove(name);

    /// <summary>
    /// Removes the half of the cached pictures that was not used for the longest time. Code that still holds one of them can go
    /// on showing it.
    /// </summary>
    static void ForgetOldestPictures()
    {
        foreach (
            var picture in CachedPictures
                .Values.OrderBy(known => known._lastUse)
                .Take(MaxCachedPictures / 2)
        )
            CachedPictures.Remove(picture.Name);
    }

    /// <summary>Returns the picture's place on the atlas, including the overhang. Draws the picture there if necessary.</summary>
    /// <param name="scale">Size at which the picture is shown, as a multiple of <see cref="Size"/>.</param>
    public TextureRegion GetRegion(float scale = 1)
    {
        var step = (int)MathF.Ceiling(MathF.Log(Math.Max(scale, 0.01f), ScaleStepFactor) - 0.01f);
        if (!_regions.TryGetValue(step, out var region) || !region.IsValid)
            _regions[step] = region = Draw(
                MathF.Pow(ScaleStepFactor, step) * Atlas.PixelsPerCanvasUnit * ResolutionScale
            );
        region.Texture.LastUsedFrame = _lastUse = Clock.FrameNumber;
        return region;
    }

    /// <summary>
    /// Returns a quad that stretches the whole picture to an area, including its borders. The overhang reaches beyond the area.
    /// </summary>
    /// <param name="enlargement">How much larger than the area the quad will be shown, so that it is still sharp.</param>
    public Quad MakeQuad(Rect area, Colour colour, float enlargement = 1)
    {
        var scale = area.Size / Size;
        var full = new Rect(
            area.X - Overhang.Left * scale.X,
            area.Y - Overhang.Bottom * scale.Y,
            SizeWithOverhang.X * scale.X,
            SizeWithOverhang.Y * scale.Y
        );
        return new(GetRegion(Math.Max(scale.X, scale.Y) * enlargement), full, colour);
    }

    /// <summary>Adds quads that stretch the picture to an area, but not its borders. If there is no room, they shrink.</summary>
    /// <param name="enlargement">How much larger than the area the quads will be shown, so that they are still sharp.</param>
    public void AddSlicedQuads(List<Quad> quads, Rect area, Colour colour, float enlargement = 1)
    {
        if (SliceBorder == default)
        {
            quads.Add(MakeQuad(area, colour, enlargement));
            return;
        }
        var region = GetRegion(enlargement);
        var (across, up) = (
            new NineSliceAxis(
                Size.X,
                new(SliceBorder.Left, SliceBorder.Right),
                new(Overhang.Left, Overhang.Right)
            ),
            new NineSliceAxis(
                Size.Y,
                new(SliceBorder.Bottom, SliceBorder.Top),
                new(Overhang.Bottom, Overhang.Top)
            )
        );
        var (x, y) = (
            across.GetSlicePositions(area.X, area.Width),
            up.GetSlicePositions(area.Y, area.Height)
        );
        var (u, v) = (across.SliceFractions, up.SliceFractions);
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
        {
            var part = region.GetPart(u[column], 1 - v[row + 1], u[column + 1], 1 - v[row]);
            var place = new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
            quads.Add(new(part, place, colour));
        }
    }

    /// <summary>Saves the picture as a PNG file, with one pixel per canvas unit.</summary>
    public void SavePng(string path)
    {
        using var surface = Render(scale: 1);
        SkiaUtils.SavePng(path, surface);
    }

    /// <summary>Draws the picture on a surface of its own instead of the atlas, for image files and the window icon.</summary>
    internal SKSurface Render(float scale)
    {
        var size = SizeWithOverhang * scale;
        var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        Draw(surface.Canvas, new(scale));
        return surface;
    }

    /// <summary>Draws the picture at the origin of a canvas, as a part of another picture.</summary>
    internal void Draw(SKCanvas canvas) => _draw(new(canvas, Size));

    Vector2 SizeWithOverhang =>
        Size + new Vector2(Overhang.Left + Overhang.Right, Overhang.Top + Overhang.Bottom);

    TextureRegion Draw(float scale)
    {
        var (width, height) = Atlas.FitToPage(SizeWithOverhang * scale);
        return Atlas.AllocateAndDraw(width, height, canvas =>
            Draw(canvas, new Vector2(width, height) / SizeWithOverhang)
        );
    }

    void Draw(SKCanvas canvas, Vector2 scale)
    {
        canvas.Scale(scale.X, scale.Y);
        canvas.Translate(Overhang.Left, Overhang.Top);
        Safely.Run(() => _draw(new(canvas, Size)), $"Drawing the picture '{Name}'");
    }
}
