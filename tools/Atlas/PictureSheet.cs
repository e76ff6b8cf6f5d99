using System.Numerics;
using Tolva2.Engine;

namespace Tolva2.Atlas;

/// <summary>Many pictures of the game in one.</summary>
static class PictureSheet
{
    const int Columns = 13;
    const float Gap = 10;

    public static void Draw(string file, Vector2 size, int count, Action<Drawing, int> draw)
    {
        var cell = size + new Vector2(Gap);
        var rows = (count + Columns - 1) / Columns;
        Picture
            .Of(file, Columns * cell.X, rows * cell.Y, drawing =>
            {
                drawing.Fill(Shape.Box(0, 0, drawing.Width, drawing.Height), "#58C4F0");
                for (var i = 0; i < count; i++)
                    drawing.At(
                        new Vector2(i % Columns, i / Columns) * cell + new Vector2(Gap / 2),
                        () => draw(drawing, i)
                    );
            })
            .SavePng(file);
    }
}
