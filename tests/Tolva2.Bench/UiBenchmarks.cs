using Tolva2.Ui;

namespace Tolva2.Bench;

/// <summary>Measures laying out and drawing a screen of buttons. The baseline only copies its vertices.</summary>
static class UiBenchmarks
{
    const int Buttons = 60;

    public static void RunAll()
    {
        if (!Bench.MatchesFilter("screen"))
            return;
        GameLoop.Reset();
        var kit = new UiKit();
        var canvas = UserInterface.AddCanvas("Canvas");
        var grid = kit.Grid(4, new(250, 120));
        for (var i = 0; i < Buttons; i++)
            grid.Add(kit.Button($"Button {i}", Palette.Amber, width: 250, height: 120));
        canvas.Add(grid);
        var list = new DrawList();
        Draw();
        var (corners, indices) = (list.Vertices.ToArray(), list.Indices.ToArray());
        var copy = new DrawList();

        Bench.Measure(
            $"a still screen of {Buttons} buttons",
            Draw,
            CopyVertices,
            callsPerRepetition: 100
        );
        var x = 0;
        Bench.Measure(
            "a screen that slides in",
            () =>
            {
                grid.AnchoredPosition = new(++x % 100, 0);
                Draw();
            },
            CopyVertices,
            callsPerRepetition: 100
        );
        Bench.Measure(
            "a screen whose layouts are settled anew",
            () =>
            {
                UserInterface.NeedsLayout = true;
                UserInterface.UpdateLayout();
            },
            CopyVertices,
            callsPerRepetition: 100
        );
        GameLoop.Reset();

        void Draw()
        {
            UserInterface.Update();
            list.Clear();
            UserInterface.Draw(list);
        }

        void CopyVertices()
        {
            copy.Clear();
            copy.Add(null, null, corners, indices);
        }
    }
}
