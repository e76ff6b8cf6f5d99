using System.Numerics;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>
/// Something drawn in code, in units of the canvas. It is drawn when it is first shown, at the size in which it is shown,
/// and shared by its name.
/// </summary>
public sealed class Picture
{
    /// <summary>Sizes grow in steps, so that a picture whose size is animated is not drawn anew in every frame.</summary>
    const float ScaleStepFactor = 1.19f;

    /// <summary>More than all skins have, with what else is shown, and less than there are countries and places on them.</summary>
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

    /// <summary>Width of the frame that keeps its size when the picture is stretched.</summary>
    public Insets SliceBorder { get; private init; }

    /// <summary>How far shadows and the like reach beyond the size.</summary>
    public Insets Overhang { get; private init; }

    /// <summary>Pixels of the picture for each that it covers, across and up.</summary>
    float ResolutionScale { get; init; }

    /// <summary>The picture of this name, which is described at its first use.</summary>
    /// <param name="resolutionScale">Soft light looks the same with a third of the pixels across and up, and is drawn in a tenth of the time.</param>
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

    /// <summary>Forgets a picture that will not be shown again; its place in the atlas is used anew in time.</summary>
    public static void Forget(string name) => CachedPictures.Remove(name);

    /// <summary>The half that was not asked for or shown for longest. Whoever still has one of them goes on showing it.</summary>
    static void ForgetOldestPictures()
    {
        foreach (
            var picture in CachedPictures
                .Values.OrderBy(known => known._lastUse)
                .Take(MaxCachedPictures / 2)
        )
            CachedPictures.Remove(picture.Name);
    }

    /// <summary>Where the picture stands in the atlas, its overhang included.</summary>
    /// <param name="scale">The size in which it is shown, in shares of its own.</param>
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

    /// <summary>The whole picture stretched to an area, its border too.</summary>
    public Quad MakeQuad(Rect area, Colour colour)
    {
        var scale = area.Size / Size;
        var full = new Rect(
            area.X - Overhang.Left * scale.X,
            area.Y - Overhang.Bottom * scale.Y,
            SizeWithOverhang.X * scale.X,
            SizeWithOverhang.Y * scale.Y
        );
        return new(GetRegion(Math.Max(scale.X, scale.Y)), full, colour);
    }

    /// <summary>Adds the picture stretched to an area; its border keeps its width, unless the area is smaller.</summary>
    public void AddSlicedQuads(List<Quad> quads, Rect area, Colour colour)
    {
        if (SliceBorder == default)
        {
            quads.Add(MakeQuad(area, colour));
            return;
        }
        var region = GetRegion();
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
            var part = region.Part(u[column], 1 - v[row + 1], u[column + 1], 1 - v[row]);
            var place = new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]);
            quads.Add(new(part, place, colour));
        }
    }

    /// <summary>Writes the picture to a file, for tools and tests.</summary>
    public void SavePng(string path, float scale = 1)
    {
        using var surface = Render(scale);
        SkiaUtils.SavePng(path, surface);
    }

    /// <summary>The picture on its own, for what lies beyond the window.</summary>
    internal SKSurface Render(float scale)
    {
        var size = SizeWithOverhang * scale;
        var surface = SKSurface.Create(new SKImageInfo((int)size.X, (int)size.Y));
        Draw(surface.Canvas, new(scale));
        return surface;
    }

    Vector2 SizeWithOverhang =>
        Size + new Vector2(Overhang.Left + Overhang.Right, Overhang.Top + Overhang.Bottom);

    TextureRegion Draw(float scale)
    {
        var (width, height) = Atlas.FitToPage(SizeWithOverhang * scale);
        return Atlas.Add(width, height, canvas =>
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
