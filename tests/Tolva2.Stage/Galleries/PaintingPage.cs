using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Page on which the player can paint, choose colours and save the picture.</summary>
static class PaintingPage
{
    static readonly Colour[] Colours =
    [
        Palette.Ink,
        Palette.PlayerBlue,
        Palette.Danger,
        Palette.Green,
        Palette.Gold,
    ];

    public static Element Build(UiKit kit, Action close)
    {
        var board = new DrawableV1(new(780, 700));
        ColorButtonV1[] swatches = [.. Colours.Select(colour => new ColorButtonV1(kit, colour))];
        foreach (var swatch in swatches)
            swatch.Click += () => Choose(swatch);
        return kit.Popup(
            "PAINT",
            close,
            board,
            kit.Row([.. swatches]),
            kit.Row(
                kit.Button("KEEP", Palette.Green, board.SaveCanvas, 240),
                kit.Button("BACK", Palette.PlayerBlue, board.RevertCanvas, 240),
                kit.Button("CLEAR", Palette.Danger, board.ResetCanvas, 240)
            )
        );

        void Choose(ColorButtonV1 chosen)
        {
            foreach (var swatch in swatches)
                if (swatch != chosen)
                    swatch.Deselect();
            board.StrokeColour = chosen.Colour;
        }
    }
}
