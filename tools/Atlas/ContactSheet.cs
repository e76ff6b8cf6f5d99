using Clipper2Lib;
using SkiaSharp;

namespace Tolva2.Atlas;

/// <summary>One picture with every arena, to see whether one still knows the country.</summary>
static class ContactSheet
{
    const int Columns = 16;
    const int Cell = 240;
    const float Margin = 24;
    const float LabelSize = 16;

    static readonly SKPaint Land = new() { Color = new(0xF5, 0xF7, 0xFC), IsAntialias = true };
    static readonly SKPaint Ink = new() { Color = new(0x24, 0x2B, 0x4A), IsAntialias = true };
    static readonly SKColor Water = new(0x58, 0xC4, 0xF0);

    public static void Draw(string file, IReadOnlyList<Country> countries)
    {
        var rows = (countries.Count + Columns - 1) / Columns;
        using var surface = SKSurface.Create(new SKImageInfo(Columns * Cell, rows * Cell));
        surface.Canvas.Clear(Water);
        for (var i = 0; i < countries.Count; i++)
        {
            surface.Canvas.Save();
            surface.Canvas.Translate(i % Columns * Cell, i / Columns * Cell);
            Draw(surface.Canvas, countries[i]);
            surface.Canvas.Restore();
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, data.ToArray());
    }

    static void Draw(SKCanvas canvas, Country country)
    {
        var ring = ArenaShaper.Smooth(country.Corners);
        var box = Clipper.GetBounds(ring);
        var scale = (Cell - 2 * Margin) / Math.Max(box.Width, box.Height);
        using var outline = new SKPathBuilder();
        outline.AddPoly([
            .. ring.Select(point => new SKPoint(
                (float)(Cell / 2 + point.x * scale),
                (float)(Cell / 2 - point.y * scale)
            )),
        ]);
        using var path = outline.Detach();
        canvas.DrawPath(path, Land);
        using var font = new SKFont(SKTypeface.Default, LabelSize);
        canvas.DrawText(country.Name, Cell / 2, LabelSize, SKTextAlign.Center, font, Ink);
    }
}
