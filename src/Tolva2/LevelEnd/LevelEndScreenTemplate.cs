using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.LevelEnd;

static class LevelEndScreenTemplate
{
    static readonly Colour HintColour = Colour.White.WithAlpha(0.75f);

    static readonly Vector2 CountrySize = new(800, 660);

    static readonly TextStyle TitleStyle = new()
    {
        Size = 100,
        SmallestSize = 42,
        Colour = Palette.Gold,
        Outline = Palette.Ink,
        OutlineWidth = 25,
        Drop = 8,
        InCapitals = true,
        Wraps = false,
    };

    static readonly TextStyle RemarkStyle = Lettering.Reading with
    {
        Colour = Colour.White,
        Size = 44,
    };

    static readonly TextStyle NameStyle = RemarkStyle with { Weight = TextWeight.Heavy, Size = 56 };

    public static Element Build(LevelEndScreenView view, Kit kit)
    {
        var background = Element.New<RaysBackground>("Rays");
        background.Stretch();
        var anywhere = Element.New<Button>("Anywhere");
        anywhere.Stretch();
        anywhere.Click += view.OnPressed;
        view.CountryView = CountryView.Make(kit, CountrySize);
        view.Numbers = CountryNumbersView.Make(kit, view.CountryView);
        var screen = kit.Layers(
            background,
            view.Title = kit.Plain("", TitleStyle, 940).At(Top, y: -150),
            view.Remark = kit.Plain("", RemarkStyle, 900).At(Top, y: -285),
            view.Stage = kit.Layers(
                view.CountryView,
                view.CountryName = kit.Plain("", NameStyle, 900).On(Middle, y: -430)
            ),
            view.Prizes = MakePrizes().On(Bottom),
            anywhere,
            view.PaintBucket = PaintBucketButtonView.Make(kit).On(Bottom, y: 320),
            view.RvMultiplierView = RvMultiplierView.Make(kit).On(Bottom, y: 375),
            view.Collect = kit.Button("Collect", Palette.Gain, view.OnPressed, 500, 164)
                .On(Bottom, y: 300),
            view.Hint = kit.NoThanksButton("TapToContinue", view.OnPressed, HintColour, 800)
                .On(Bottom, y: 140)
        );
        view.PaintBucket.Click += view.OnPaintBucketPressed;
        return screen;
    }

    static GameplayMilestonesPrizeLayoutView MakePrizes()
    {
        var prizes = Element.New<GameplayMilestonesPrizeLayoutView>("Prizes");
        prizes.SetSize(new(1020, 300));
        return prizes;
    }
}
