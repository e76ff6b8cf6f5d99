using Tolva2.Match;
using Tolva2.Presentation;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Every skin on one sheet, each on its own land; and larger, those of one kind.</summary>
static class SkinGallery
{
    const float Width = 1050;

    public static void Register()
    {
        Scenes.Register("Skins", () => Show(columns: 9, _ => true));
        foreach (var category in Enum.GetValues<SkinShopCategories>())
            Scenes.Register($"{category}Skins", () =>
                Show(columns: 5, skin => skin.Category == category && !skin.Id.Contains("CUBE_"))
            );
        Scenes.Register("CharacterSkins", () =>
            Show(columns: 4, skin => skin.IsCharacterPowerSkin)
        );
        Scenes.Register("SkinsInArena", () => ShowArena(skin => !skin.IsCharacterPowerSkin));
        Scenes.Register("CharacterSkinsInArena", () =>
            ShowArena(skin => skin.IsCharacterPowerSkin)
        );
        for (var i = 0; i < 6; i++)
        {
            var page = i;
            Scenes.Register($"Sides{page + 1}", () => ShowSides(page));
        }
    }

    /// <summary>Thirteen figures, each from eight sides.</summary>
    static void ShowSides(int page)
    {
        const int Rows = 13;
        const int Sides = 8;
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20 }
        );
        new SceneObject("Sea").Add(new SeaView { Camera = camera });
        var canvas = Interface.AddCanvas("Canvas");
        var skins = new SkinController().AllSkinsIncludingNonPurchasable.Where(skin =>
            !skin.IsCube
        );
        var row = 0;
        foreach (var skin in skins.Skip(page * Rows).Take(Rows))
        {
            for (var i = 0; i < Sides; i++)
            {
                var figure = Figure.Make(134);
                (figure.Skin, figure.Facing, figure.LooksAtPointer) = (skin, i * 45, false);
                canvas.Add(figure);
                figure.AnchoredPosition = new((i - 3.5f) * 134, 860 - row * 146);
            }
            row++;
        }
    }

    /// <summary>As small as in a match: each on bare ground and on its own land, and looking elsewhere.</summary>
    static void ShowArena(Func<SkinModel, bool> fits)
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20 }
        );
        new SceneObject("Sea").Add(new SeaView { Camera = camera, Queue = ArenaQueues.Sea });
        new SceneObject("Ground")
            .Add(new GroundView { Queue = ArenaQueues.Ground })
            .SetRing([new(-11, -19), new(11, -19), new(11, 19), new(-11, 19)]);
        var number = 0;
        foreach (var skin in new SkinController().AllSkinsIncludingNonPurchasable.Where(fits))
        {
            var place = new Vector2(number % 8 * 2.7f - 9.4f, 17 - number / 8 * 3.7f);
            if (number % 2 == 1)
                new SceneObject("Land")
                    .Add(new LandView { Tint = skin.Colour, Pattern = skin.Pattern })
                    .SetRing([
                        .. Enumerable
                            .Range(0, 40)
                            .Select(i => place + Maths.Direction(i * 9) * 1.3f),
                    ]);
            new SceneObject(skin.Id) { LocalPosition = place.WithZ(0) }.Add(
                new CharacterView
                {
                    Tint = skin.SkinColor,
                    Skin = skin.Pictures,
                    Heading = Maths.Direction(number++ * 50),
                    Queue = ArenaQueues.Body,
                }
            );
        }
    }

    static void Show(int columns, Func<SkinModel, bool> fits)
    {
        var skins = new SkinController().AllSkinsIncludingNonPurchasable.Where(fits).ToArray();
        new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(new Camera { Size = 20 });
        var canvas = Interface.AddCanvas("Canvas");
        var kit = new Kit();
        var cell = Width / columns;
        var rows = (skins.Length + columns - 1) / columns;
        for (var i = 0; i < skins.Length; i++)
        {
            var place =
                new Vector2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns)
                * new Vector2(cell, cell * 1.4f);
            var plate = kit.Icon(Land(skins[i]), cell * 0.94f);
            canvas.Add(plate);
            plate.AnchoredPosition = place;
            var figure = kit.Icon(skins[i].Pictures.Whole, cell * 0.72f);
            canvas.Add(figure);
            figure.AnchoredPosition = place;
            var name = kit.Plain(
                skins[i].Title,
                Lettering.Caption with
                {
                    Size = cell * 0.14f,
                },
                cell
            );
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
