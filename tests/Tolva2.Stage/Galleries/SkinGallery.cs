using Tolva2.Presentation;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Scenes with all skins and outfits: as pictures, from eight sides, and as small as in a match.</summary>
static class SkinGallery
{
    const float Width = 1050;
    const float Height = 1860;
    const int SkinsPerPage = 13;

    static IReadOnlyList<SkinModel> Skins => new SkinController().AllSkinsIncludingNonPurchasable;

    /// <summary>All skins that have more than one outfit, each in every outfit. The default outfit comes first.</summary>
    static SkinOutfitsPair[] Outfits =>
        [
            .. Skins
                .Where(skin => skin.SkinOutfits.Count > 1)
                .SelectMany(
                    skin => skin.SkinOutfits,
                    (skin, outfit) => new SkinOutfitsPair(skin, outfit)
                ),
        ];

    public static void Register()
    {
        Scenes.Register("Skins", () => ShowGrid(columns: 9, GetDefaultOutfits(_ => true)));
        foreach (var category in Enum.GetValues<SkinShopCategories>())
            Scenes.Register($"{category}Skins", () =>
                ShowGrid(
                    columns: 5,
                    GetDefaultOutfits(skin =>
                        skin.Category == category && !skin.Id.Contains("CUBE_")
                    )
                )
            );
        Scenes.Register("CharacterSkins", () =>
            ShowGrid(columns: 4, GetDefaultOutfits(skin => skin.IsCharacterPowerSkin))
        );
        Scenes.Register("SkinsInArena", () =>
            ShowInArena(GetDefaultOutfits(skin => !skin.IsCharacterPowerSkin))
        );
        Scenes.Register("CharacterSkinsInArena", () =>
            ShowInArena(GetDefaultOutfits(skin => skin.IsCharacterPowerSkin))
        );
        Scenes.Register("SkinsOnOwnLand", () => ShowOnOwnLand(GetDefaultOutfits(_ => true)));
        for (var i = 0; i < 6; i++)
        {
            var page = i;
            Scenes.Register($"SkinSides{page + 1}", () =>
                ShowFromAllSides(GetDefaultOutfits(skin => !skin.IsCube), page, SkinsPerPage)
            );
        }
        Scenes.Register("Outfits", () => ShowGrid(columns: 4, Outfits));
        Scenes.Register("OutfitsInArena", () => ShowInArena(Outfits));
        for (var i = 0; i < 2; i++)
        {
            var page = i;
            Scenes.Register($"OutfitSides{page + 1}", () => ShowFromAllSides(Outfits, page, 12));
        }
    }

    static SkinOutfitsPair[] GetDefaultOutfits(Func<SkinModel, bool> isIncluded) =>
        [.. Skins.Where(isIncluded).Select(skin => new SkinOutfitsPair(skin, skin.SkinOutfits[0]))];

    static Element AddCanvasOverSea()
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20 }
        );
        new SceneObject("Sea").Add(new SeaView { Camera = camera });
        return UserInterface.AddCanvas("Canvas");
    }

    /// <summary>Shows one page of the list, with each figure from eight sides.</summary>
    static void ShowFromAllSides(SkinOutfitsPair[] outfits, int pageIndex, int rowsPerPage)
    {
        const int Sides = 8;
        var canvas = AddCanvasOverSea();
        var row = 0;
        foreach (var (skin, outfit) in outfits.Skip(pageIndex * rowsPerPage).Take(rowsPerPage))
        {
            for (var i = 0; i < Sides; i++)
            {
                var figure = new CharacterFigure(134);
                figure.Show(skin, outfit);
                (figure.FacingDegrees, figure.LooksAtPointer) = (i * 45, false);
                canvas.Add(figure);
                figure.AnchoredPosition = new((i - 3.5f) * 134, 860 - row * 146);
            }
            row++;
        }
    }

    /// <summary>Shows characters as small as in a match, in all directions. Every second one stands on its own land.</summary>
    static void ShowInArena(SkinOutfitsPair[] outfits)
    {
        var camera = new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(
            new Camera { Size = 20 }
        );
        new SceneObject("Sea").Add(
            new SeaView { Camera = camera, RenderQueue = ArenaRenderQueues.Sea }
        );
        new SceneObject("Ground")
            .Add(new GroundView { RenderQueue = ArenaRenderQueues.Ground })
            .SetOutline([new(-11, -19), new(11, -19), new(11, 19), new(-11, 19)]);
        var number = 0;
        foreach (var (skin, outfit) in outfits)
        {
            var place = new Vector2(number % 8 * 2.7f - 9.4f, 17 - number / 8 * 3.7f);
            if (number % 2 == 1)
                new SceneObject("Land")
                    .Add(new LandView { Tint = skin.Colour, Pattern = skin.Pattern })
                    .SetOutline([
                        .. Enumerable
                            .Range(0, 40)
                            .Select(i => place + Maths.Direction(i * 9) * 1.3f),
                    ]);
            new SceneObject(skin.Id) { LocalPosition = place.WithZ(0) }.Add(
                new CharacterView
                {
                    Tint = outfit.Body,
                    Skin = outfit.Pictures,
                    Heading = Maths.Direction(number++ * 50),
                    RenderQueue = ArenaRenderQueues.Body,
                }
            );
        }
    }

    /// <summary>
    /// Shows the player's character in each skin on its own land, which must not hide it. They are as small as in a match if the
    /// window is 1920 pixels wide and 1200 high.
    /// </summary>
    static void ShowOnOwnLand(SkinOutfitsPair[] outfits)
    {
        const int columns = 13;
        var cell = new Vector2(4.9f, 5.7f);
        new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(new Camera { Size = 20 });
        foreach (var (i, (skin, outfit)) in outfits.Index())
        {
            var place = cell * new Vector2(i % columns - (columns - 1) / 2f, 3 - i / columns);
            new SceneObject("Land")
                .Add(new LandView { Tint = skin.Colour, Pattern = skin.Pattern })
                .SetOutline([.. Polygons.Box(cell.X, cell.Y, 1).Select(point => point + place)]);
            var character = new SceneObject(skin.Id) { LocalPosition = place.WithZ(0) };
            var body = character.Add(
                new CharacterView
                {
                    Tint = outfit.Body,
                    Skin = outfit.Pictures,
                    HasOutline = true,
                    Heading = Maths.Direction(i * 50),
                    RenderQueue = ArenaRenderQueues.Body,
                }
            );
            var shadow = character.Add(
                new GameplayShadowView
                {
                    Character = body,
                    RenderQueue = ArenaRenderQueues.GroundEffect,
                }
            );
            shadow.Show(isVisible: true, animate: false);
        }
    }

    static void ShowGrid(int columns, SkinOutfitsPair[] outfits)
    {
        new SceneObject("Camera") { LocalPosition = new(0, 0, -20) }.Add(new Camera { Size = 20 });
        var canvas = UserInterface.AddCanvas("Canvas");
        var kit = new UiKit();
        var rows = (outfits.Length + columns - 1) / columns;
        var cell = Math.Min(Width / columns, Height / rows / 1.4f);
        for (var i = 0; i < outfits.Length; i++)
        {
            var (skin, outfit) = outfits[i];
            var place =
                new Vector2(i % columns - (columns - 1) / 2f, (rows - 1) / 2f - i / columns)
                * new Vector2(cell, cell * 1.4f);
            var plate = kit.Icon(MakeLandPicture(skin), cell * 0.94f);
            canvas.Add(plate);
            plate.AnchoredPosition = place;
            var figure = kit.Icon(outfit.Pictures.FullBody, cell * 0.72f);
            canvas.Add(figure);
            figure.AnchoredPosition = place;
            var name = kit.PlainText(
                outfit.Id == SkinOutfitData.DefaultId ? skin.Title : outfit.Name,
                TextStyles.Caption with
                {
                    Size = cell * 0.14f,
                },
                cell
            );
            canvas.Add(name);
            name.AnchoredPosition = place - new Vector2(0, cell * 0.6f);
        }
    }

    static Picture MakeLandPicture(SkinModel skin) =>
        Picture.GetOrMake($"Land of {skin.Id}", 300, 300, drawing =>
            drawing.DrawInside(Shape.Box(0, 0, 300, 300, 50), () =>
            {
                drawing.Fill(Shape.Box(0, 0, 300, 300), skin.Colour);
                LandView.DrawPattern(drawing, skin.Pattern, new(300, 300));
            })
        );
}
