using Tolva2.Characters;
using Tolva2.Economy;
using Tolva2.EconomyUi;
using Tolva2.Scenery;
using Tolva2.Skins;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.Chests;

/// <summary>The upper part of a card from a chest. On the land of the card's hero stands the hero, or what replaces its cards.</summary>
static class ChestCardScene
{
    public const float Width = 260;
    public const float CornerRadius = 22;

    const float LandHeight = 96;
    const float RimWidth = 7;

    /// <summary>Distance of the feet from the lower edge. The name of the hero covers the space below.</summary>
    const float FeetY = 36;
    const float HeadRoom = 12;
    const float MaxHeroSize = 290;
    const float CoinsSize = 216;
    const float PileSize = 190;

    /// <summary>Lower edge of the coins in their picture, as a fraction of its height.</summary>
    const float CoinsBottom = 0.94f;

    /// <summary>Top and bottom of the cube in the picture of a skin, as fractions of the picture's height.</summary>
    const float CubeTop = 0.14f;
    const float CubeBottom = 0.84f;

    static readonly Vector2 HillRadii = new(230, 170);

    public static Element Make(UiKit kit, PowersChestCharacterModel data, float height)
    {
        var skin = data.Character.Skin;
        var scene = new Element("Scene");
        scene.SetSize(new(Width, height));
        var window = scene.Add(
            new Image("Window")
            {
                Picture = ControlPictures.RoundedBox(Colour.White, CornerRadius),
                MasksChildren = true,
            }
        );
        window.FillParent();
        var land = kit.Icon(GetLand(skin), Width);
        land.SetSize(new(Width, LandHeight));
        window.Add(land.At(Bottom));
        if (data.IsCurrency)
            window.Add(MakeGain(kit, data.Currency, skin));
        else
            // Wings and horns of a new hero may reach beyond the card, because no other card is near when it is revealed.
            (data.IsNew ? scene : window).Add(MakeHero(kit, skin, height));
        return scene;
    }

    /// <summary>Makes the hero as large as its hat, ears or horns allow.</summary>
    static Image MakeHero(UiKit kit, SkinModel skin, float sceneHeight)
    {
        var availableHeight = sceneHeight - FeetY - HeadRoom;
        var heightOfPicture = CubeBottom - CubeTop + skin.Pictures.Height / SkinPictures.Size;
        var size = Math.Min(MaxHeroSize, availableHeight / heightOfPicture);
        return kit.Icon(skin.Icon, size).On(Bottom, y: FeetY + (CubeBottom - 0.5f) * size);
    }

    static Element MakeGain(UiKit kit, CurrencyAmount gain, SkinModel skin) =>
        gain.Currency == Currency.CO
            ? kit.Icon(CoinGainPictures.Get((int)gain.Quantity, skin.SkinColor), CoinsSize)
                .On(Bottom, y: FeetY + (CoinsBottom - 0.5f) * CoinsSize)
            : new CurrencyPile(PileSize) { Amount = gain }.On(Bottom, y: FeetY + PileSize / 2);

    /// <summary>Returns a hill with the colour and pattern that the hero's land has in a match.</summary>
    static Picture GetLand(SkinModel skin) =>
        Picture.GetOrMake(
            $"Land on a card {skin.Colour.ToHex()} {skin.Pattern}",
            Width,
            LandHeight,
            drawing =>
            {
                var land = Shape.Ellipse(
                    Width / 2,
                    HillRadii.Y + RimWidth,
                    HillRadii.X,
                    HillRadii.Y
                );
                drawing.Fill(land, skin.Colour.Lighter(0.1f), skin.Colour.Darker(0.1f));
                drawing.DrawInside(land, () =>
                    LandView.DrawPattern(drawing, skin.Pattern, new(Width, LandHeight))
                );
                drawing.Stroke(land, Colour.White, RimWidth);
            }
        );
}
