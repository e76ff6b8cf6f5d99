using System.Numerics;
using Tolva2.Engine;

namespace Tolva2.Atlas;

/// <summary>Many small drawings in one picture, each with its name.</summary>
static class ContactSheet
{
    const int Columns = 16;
    const float LabelHeight = 22;
    const float Gap = 12;

    static readonly TextStyle Label = new() { Size = 16, Colour = "#242B4A" };

    public static void Draw(
        string file,
        Vector2 size,
        IReadOnlyList<(string Name, Action<Drawing> Draw)> entries
    )
    {
        var cell = size + new Vector2(Gap, Gap + LabelHeight);
        var rows = (entries.Count + Columns - 1) / Columns;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        Picture
            .Of(file, Columns * cell.X, rows * cell.Y, drawing =>
            {
                drawing.Fill(Shape.Box(0, 0, drawing.Width, drawing.Height), "#58C4F0");
                for (var i = 0; i < entries.Count; i++)
                    drawing.At(
                        new Vector2(i % Columns, i / Columns) * cell + new Vector2(Gap / 2),
                        () => DrawEntry(drawing, size, entries[i])
                    );
            })
            .SavePng(file);
    }

    static void DrawEntry(Drawing drawing, Vector2 size, (string Name, Action<Drawing> Draw) entry)
    {
        drawing.Text(entry.Name, Label, 0, 0, size.X, LabelHeight);
        drawing.At(new(0, LabelHeight), () =>
            drawing.Inside(Shape.Box(0, 0, size.X, size.Y), () => entry.Draw(drawing))
        );
    }
}
