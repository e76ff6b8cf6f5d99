using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Stage;

/// <summary>Page with a figure that the player can turn by mouse, arrow keys or gamepad. Buttons change its skin.</summary>
static class CharacterFigurePage
{
    const float FigureSize = 700;

    static readonly Colour PedestalColour = "#E9EEFA";

    public static Element Build(UiKit kit, Action close)
    {
        var skins = new SkinController().AllSkinsIncludingNonPurchasable;
        var at = 1;
        var figure = new CharacterFigure(FigureSize, isRotatableByPlayer: true);
        (figure.PedestalColour, figure.SpinsAutomatically) = (PedestalColour, true);
        var name = kit.Headline("");
        Show(0);
        return kit.SplitView(
            figure,
            90,
            name.On(Middle, y: 700),
            kit.Row(
                    kit.Button("BACK", Palette.PlayerBlue, () => Show(-1), 270),
                    kit.Button("CHEER", Palette.Amber, () => _ = figure.Cheer(), 300),
                    kit.Button("NEXT", Palette.PlayerBlue, () => Show(1), 270)
                )
                .On(Middle, y: -560),
            kit.TextButton("CLOSE", close).On(Middle, y: -730)
        );

        void Show(int step)
        {
            at = (at + step + skins.Count) % skins.Count;
            (figure.Skin, name.Text) = (skins[at], skins[at].Title);
        }
    }
}
