using System.Numerics;
using Clipper2Lib;
using Tolva2.Engine;
using Tolva2.Profiles;
using Tolva2.World;

namespace Tolva2.Atlas;

/// <summary>
/// Draws all arenas, flags and profile pictures with their names into one image file each, so that a developer can check them at
/// a glance.
/// </summary>
static class ContactSheet
{
    const string Folder = "artifacts";
    const int Columns = 16;
    const float LabelHeight = 22;
    const float Gap = 12;
    const float ArenaSize = 220;

    static readonly TextStyle Label = new()
    {
        Size = 16,
        MinFontSize = 8,
        Colour = "#242B4A",
        Wraps = false,
    };

    public static void SaveSheets(IReadOnlyList<Country> countries)
    {
        Draw(
            "arenas",
            new(ArenaSize),
            [.. countries.Select(country => country.Name)],
            (drawing, i) => DrawArena(drawing, ArenaShaper.SmoothOutline(countries[i].ArenaCorners))
        );
        Draw(
            "flags",
            new(Flags.Width, Flags.Height),
            [.. countries.Select(country => country.Name)],
            (drawing, i) => Flags.Draw(drawing, countries[i].Code)
        );
        Draw(
            "faces",
            new(ProfilePictures.Size),
            [.. Enumerable.Range(0, ProfilePictures.All.Count).Select(id => $"{id}")],
            ProfilePictures.Draw
        );
    }

    static void DrawArena(DrawingContext drawing, PathD outline)
    {
        var box = Clipper.GetBounds(outline);
        var scale = ArenaSize / Math.Max(box.Width, box.Height);
        var points = outline.Select(point => new Vector2(
            (float)(ArenaSize / 2 + point.x * scale),
            (float)(ArenaSize / 2 - point.y * scale)
        ));
        drawing.Fill(Shape.Polygon([.. points]), "#F5F7FC");
    }

    static void Draw(
        string name,
        Vector2 size,
        IReadOnlyList<string> labels,
        Action<DrawingContext, int> draw
    )
    {
        var cell = size + new Vector2(Gap, Gap + LabelHeight);
        var rows = (labels.Count + Columns - 1) / Columns;
        var sheet = Picture.GetOrMake(
            $"Sheet of {name}",
            Columns * cell.X,
            rows * cell.Y,
            drawing =>
            {
                drawing.Fill(Shape.Box(0, 0, drawing.Width, drawing.Height), "#58C4F0");
                for (var i = 0; i < labels.Count; i++)
                    drawing.DrawAt(
                        new Vector2(i % Columns, i / Columns) * cell + new Vector2(Gap / 2),
                        () => DrawWithLabel(drawing, size, labels[i], () => draw(drawing, i))
                    );
            }
        );
        Directory.CreateDirectory(Folder);
        sheet.SavePng(Path.Combine(Folder, $"{name}.png"));
    }

    static void DrawWithLabel(DrawingContext drawing, Vector2 size, string label, Action draw)
    {
        drawing.Text(label, Label, 0, 0, size.X, LabelHeight);
        drawing.DrawAt(new(0, LabelHeight), () =>
            drawing.DrawInside(Shape.Box(0, 0, size.X, size.Y), draw)
        );
    }
}
