using System.Numerics;

namespace Tolva2.Engine;

/// <summary>What the window shows beside the canvas, where its shape differs.</summary>
static class Surrounding
{
    static readonly View WholeWindow = new(Matrix4x4.Identity) { FillsWindow = true };
    static readonly List<(Colour Top, Colour Foot)> Veils = [];

    /// <summary>Holds for this frame.</summary>
    public static void AddVeil(Colour top, Colour foot) => Veils.Add((top, foot));

    /// <summary>After the interface, since that says what covers them.</summary>
    public static void DrawVeils(DrawList list)
    {
        if (GraphicsCard.Room != Vector2.One && Veils.Count > 0)
        {
            var canvas = GraphicsCard.CanvasInWindow;
            list.Clear();
            foreach (var (top, foot) in Veils)
            {
                Fill(list, new(-1, -1), new(canvas.X, 1), top, foot);
                Fill(list, new(canvas.Right, -1), new(1, 1), top, foot);
                Fill(list, new(canvas.X, -1), new(canvas.Right, canvas.Y), foot, foot);
                Fill(list, new(canvas.X, canvas.Top), new(canvas.Right, 1), top, top);
            }
            GraphicsCard.Draw(list, WholeWindow);
        }
        Veils.Clear();
    }

    /// <summary>From the window's lower left corner at -1, -1 to the upper right one at 1, 1.</summary>
    static void Fill(DrawList list, Vector2 min, Vector2 max, Colour top, Colour foot)
    {
        var white = Atlas.White;
        var at = (white.Min + white.Max) / 2;
        var (upper, lower) = (top.ToRgba(), foot.ToRgba());
        list.Add(
            white.Page,
            null,
            [
                new(min, at, lower),
                new(new Vector2(min.X, max.Y), at, upper),
                new(max, at, upper),
                new(new Vector2(max.X, min.Y), at, lower),
            ],
            [0, 1, 2, 0, 2, 3]
        );
    }
}
