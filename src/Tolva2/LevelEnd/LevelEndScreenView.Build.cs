using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.LevelEnd;

/// <summary>What stands where.</summary>
public sealed partial class LevelEndScreenView
{
    static readonly Colour HintColour = Colour.White.WithAlpha(0.75f);

    static readonly Vector2 CountrySize = new(960, 760);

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

    protected internal override Element Build(Kit kit)
    {
        var background = Element.New<RaysBackground>("Rays");
        var anywhere = Element.New<Button>("Anywhere");
        anywhere.Stretch();
        anywhere.Click += OnPressed;
        CountryView = CountryView.Make(kit, CountrySize);
        Numbers = CountryNumbersView.Make(kit, CountryView);
        CountryView.Add(CountryName = kit.Plain("", NameStyle, 900).On(Bottom, y: -90));
        var screen = kit.Layers(
            background,
            anywhere,
            Sides = kit.Sides(
                CountryView,
                height: 0,
                Title = kit.Plain("", TitleStyle, 940).At(Top, y: -150),
                Remark = kit.Plain("", RemarkStyle, 900).At(Top, y: -285),
                Prizes = MakePrizes().On(Bottom),
                PaintBucket = PaintBucketButtonView.Make(kit).On(Bottom, y: 320),
                RvMultiplierView = RvMultiplierView.Make(kit).On(Bottom, y: 375),
                Collect = kit.Button("Collect", Palette.Gain, OnPressed, 500, 164)
                    .On(Bottom, y: 300),
                GoOn = kit.Button("LetsGo", Palette.Go, OnPressed, 500, 164).On(Bottom, y: 300),
                Hint = kit.NoThanksButton("TapToContinue", OnPressed, HintColour, 800)
                    .On(Bottom, y: 140)
            )
        );
        background.Behind = CountryView;
        PaintBucket.Click += OnPaintBucketPressed;
        return screen;
    }

    static GameplayMilestonesPrizeLayoutView MakePrizes()
    {
        var prizes = Element.New<GameplayMilestonesPrizeLayoutView>("Prizes");
        prizes.SetSize(new(1020, 300));
        return prizes;
    }
}
