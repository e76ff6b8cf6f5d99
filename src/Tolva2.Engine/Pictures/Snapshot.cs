using System.Numerics;
using SkiaSharp;

namespace Tolva2.Engine;

/// <summary>Draws into a file what a window would show, without a window; for tests and tools.</summary>
public static class Snapshot
{
    /// <param name="size">Size of the canvas; the picture has <see cref="Atlas.PixelsPerUnit"/> for each unit.</param>
    public static void SavePng(string path, DrawList list, Vector2 size, Colour background)
    {
        var scale = Atlas.PixelsPerUnit;
        var info = new SKImageInfo((int)(size.X * scale), (int)(size.Y * scale));
        using var surface = SKSurface.Create(info);
        surface.Canvas.Clear(Skia.Colour(background));
        surface.Canvas.Translate(0, info.Height);
        surface.Canvas.Scale(scale, -scale);
        foreach (var run in list.Runs)
            Draw(surface.Canvas, list, run);
        Skia.SavePng(path, surface);
    }

    static void Draw(SKCanvas canvas, DrawList list, DrawList.Run run)
    {
        using var paint = new SKPaint { Color = SKColors.White };
        using var image = run.Page is TexturePage page ? Skia.ImageOf(page) : null;
        if (image is not null)
            paint.Shader = image.ToShader(
                SKShaderTileMode.Clamp,
                SKShaderTileMode.Clamp,
                new SKSamplingOptions(SKFilterMode.Linear)
            );
        var pageSize = run.Page is null
            ? Vector2.One
            : new Vector2(run.Page.Width, run.Page.Height);
        var (places, textures) = (new SKPoint[run.IndexCount], new SKPoint[run.IndexCount]);
        var colours = new SKColor[run.IndexCount];
        for (var i = 0; i < run.IndexCount; i++)
        {
            var corner = list.Vertices[list.Indices[run.FirstIndex + i]];
            var texture = corner.Texture * pageSize;
            places[i] = new(corner.Position.X, corner.Position.Y);
            textures[i] = new(texture.X, texture.Y);
            colours[i] = Skia.Colour(corner.Rgba);
        }
        canvas.Save();
        if (run.Clip is { } clip)
            canvas.ClipRect(new(clip.X, clip.Y, clip.Right, clip.Top));
        using var triangles = SKVertices.CreateCopy(
            SKVertexMode.Triangles,
            places,
            textures,
            colours
        );
        canvas.DrawVertices(triangles, SKBlendMode.Modulate, paint);
        canvas.Restore();
    }
}
