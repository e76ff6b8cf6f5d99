using Tolva2.Engine;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Every skin on one sheet, each on its own land; and some of them large.</summary>
static class SkinGallery
{
    const int Columns = 9;
    const float Cell = 116;

    static readonly string[] Favourites =
    [
        "CUBE",
        "FOX",
        "PIRATE",
        "DONUT",
        "BEE",
        "WIZARD",
        "DRAGON",
        "COW",
        "DIVER",
    ];

    public static void Register()
    {
        Scenes.Register("Skins", () =>
            Show([.. new SkinController().AllSkinsIncludingNonPurchasable], Columns)
        );
        Scenes.Register("LargeSkins", () =>
            Show([.. Favourites.Select(id => new SkinController().GetSkinById(id))], 3)
        );
    }

    static void Show(SkinModel[] skins, int columns)
    {
        new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(new Camera { Size = 20 });
        var canvas = Interface.AddCanvas("Canvas");
        var kit = new Kit();
        var cell = Cell * Columns / columns;
        var rows = (skins.Length + columns - 1) / columns;
        for (var i = 0; i < skins.Length; i++)
        {
            var place =
                new Vector2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns)
                * new Vector2(cell, cell * 1.5f);
            var plate = kit.Icon(Land(skins[i]), cell * 0.94f);
            canvas.Add(plate);
            plate.AnchoredPosition = place;
            var figure = kit.Icon(skins[i].Pictures.Whole, cell * 0.72f);
            canvas.Add(figure);
            figure.AnchoredPosition = place;
            var name = kit.Plain(skins[i].Title, Lettering.Caption with { Size = 17 }, cell);
            canvas.Add(name);
            name.AnchoredPosition = place - new Vector2(0, cell * 0.6f);
        }
    }

    static Picture Land(SkinModel skin) =>
        Picture.Of($"Land of {skin.Id}", 300, 300, drawing =>
            drawing.Inside(Shape.Box(0, 0, 300, 300, 50), () =>
            {
                drawing.Fill(Shape.Box(0, 0, 300, 300), skin.Colour);
                LandView.DrawPattern(drawing, skin.Pattern, new(300, 300));
            })
        );
}
