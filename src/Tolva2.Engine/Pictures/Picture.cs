using System.Numerics;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>
/// Something drawn in code, in units of the canvas. It is drawn when it is first shown, at the size of the window, and
/// shared by its name.
/// </summary>
public sealed class Picture
{
    static readonly Dictionary<string, Picture> Known = [];

    readonly Action<Drawing> _draw;
    PageRegion _region;
    int _generation = -1;

    Picture(string name, Vector2 size, Action<Drawing> draw)
    {
        Name = name;
        Size = size;
        _draw = draw;
    }

    public string Name { get; }

    public Vector2 Size { get; }

    /// <summary>Width of the frame that keeps its size when the picture is stretched: left, top, right, bottom.</summary>
    public Vector4 Border { get; private init; }

    /// <summary>The picture of this name, which is described at its first use.</summary>
    public static Picture Of(
        string name,
        float width,
        float height,
        Action<Drawing> draw,
        Vector4 border = default
    ) =>
        Known.TryGetValue(name, out var known)
            ? known
            : Known[name] = new(name, new(width, height), draw) { Border = border };

    public static Picture? Find(string name) => Known.GetValueOrDefault(name);

    /// <summary>Forgets a picture that will not be shown again.</summary>
    public static void Forget(string name) => Known.Remove(name);

    internal PageRegion Region
    {
        get
        {
            if (_generation == Atlas.Generation)
                return _region;
            var scale = Atlas.PixelsPerUnit;
            var (width, height) = (
                (int)MathF.Ceiling(Size.X * scale),
                (int)MathF.Ceiling(Size.Y * scale)
            );
            _region = Atlas.Add(width, height, canvas =>
            {
                canvas.Scale(width / Size.X, height / Size.Y);
                Safely.Run(
                    () => _draw(new(canvas, Size.X, Size.Y)),
                    $"Drawing the picture '{Name}'"
                );
            });
            _generation = Atlas.Generation;
            return _region;
        }
    }

    /// <summary>Writes the picture to a file, for tools and tests.</summary>
    public void SavePng(string path, float scale = 1)
    {
        var info = new SKImageInfo((int)(Size.X * scale), (int)(Size.Y * scale));
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(scale);
        _draw(new(surface.Canvas, Size.X, Size.Y));
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }
}
