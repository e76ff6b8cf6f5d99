using Tolva2.Skins;
using Tolva2.Ui;

namespace Tolva2.Stage;

/// <summary>Page that tests masks: a round one around a character and coins, and a star that moves across its edge.</summary>
static class ImageMaskPage
{
    const float Size = 800;
    const float StarSize = 420;
    const float SecondsAcross = 3;

    static Picture Round =>
        Picture.GetOrMake("Round", 100, 100, drawing =>
            drawing.Fill(Shape.Circle(50, 50, 50), Colour.White)
        );

    static Picture Star =>
        Picture.GetOrMake("Star", 100, 100, drawing =>
            drawing.Fill(Shape.Star(50, 50, 50, 24, 5), Colour.White)
        );

    static Picture Stripes => Picture.GetOrMake("Stripes", 100, 100, drawing =>
        {
            for (var x = 0; x < 100; x += 20)
                drawing.Fill(Shape.Box(x, 0, 10, 100), Palette.Danger);
        });

    public static Element Build(UiKit kit)
    {
        var portrait = BuildMask(kit, Round, Size);
        var sky = kit.Icon(ControlPictures.RoundedBox(Palette.Gold, 4), Size);
        var star = BuildMask(kit, Star, StarSize);
        star.Add(kit.Icon(Stripes, StarSize));
        portrait.Add(sky);
        portrait.Add(BuildCharacter());
        portrait.Add(star);
        portrait.Add(MakeCoins());
        Tweens
            .FromTo(-Size / 2, Size / 2, SecondsAcross, x => star.AnchoredPosition = new(x, 170))
            .Ease(Ease.InOutSine)
            .Loops(Tween.Endless, LoopKind.BackAndForth)
            .WithTarget(star)
            .On(TimeSource.Unscaled);
        return portrait;
    }

    static Image BuildMask(UiKit kit, Picture shape, float size)
    {
        var window = kit.Icon(shape, size);
        window.MasksChildren = true;
        return window;
    }

    static Element BuildCharacter()
    {
        var skin = new SkinController().AllSkinsIncludingNonPurchasable.First(s => !s.IsCube);
        var place = new Element("Figure");
        place.Object.LocalScale = new(260);
        place.Object.Add(new CharacterView { Tint = skin.SkinColor, Skin = skin.Pictures });
        place.AnchoredPosition = new(0, -180);
        return place;
    }

    static Element MakeCoins()
    {
        var air = new Element("Coins");
        air.Object.Add(
            new ParticleEmitter
            {
                ParticleSettings = new(Icons.Coin)
                {
                    Size = 80,
                    Speed = (300, 700),
                    LifetimeSeconds = (1, 1.5f),
                },
                ParticlesPerSecond = 12,
                Loops = true,
                TimeSource = TimeSource.Unscaled,
            }
        );
        return air;
    }
}
