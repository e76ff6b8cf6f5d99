using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.LevelEnd;

/// <summary>What is said about the country, and what can be pressed.</summary>
public abstract partial class AbstractLevelEndScreenView
{
    /// <summary>It is read on the bright air around a planet, too.</summary>
    static readonly TextStyle HintStyle = Lettering.Caption with
    {
        Size = 44,
        Outline = Palette.Ink,
        OutlineWidth = 10,
    };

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

    public GameplayMilestonesPrizeLayoutView Prizes { get; internal set; } = null!;

    public PaintBucketButtonView PaintBucket { get; private set; } = null!;

    public RvMultiplierView RvMultiplierView { get; private set; } = null!;

    protected PaintFlowView Paint { get; private set; } = null!;

    protected Label Title { get; private set; } = null!;

    protected Label Remark { get; private set; } = null!;

    Element Collect { get; set; } = null!;

    /// <summary>Takes its place where there is nothing to collect.</summary>
    Element LetsGo { get; set; } = null!;

    /// <summary>Says that a press anywhere goes on, and does so for those who have no pointer.</summary>
    NoThanksButtonView Hint { get; set; } = null!;

    protected Element[] MakeWords(Kit kit)
    {
        PaintBucket = PaintBucketButtonView.Make(kit);
        PaintBucket.Click += OnPaintBucketPressed;
        return
        [
            Title = kit.Plain("", TitleStyle, 940).At(Top, y: -150),
            Remark = kit.Plain("", RemarkStyle, 900).At(Top, y: -285),
            Paint = PaintFlowView.Make().At(Top, y: -348),
            Prizes = MakePrizes().On(Bottom),
            PaintBucket.On(Bottom, y: 320),
            RvMultiplierView = RvMultiplierView.Make(kit).On(Bottom, y: 375),
            Collect = kit.Button("Collect", Palette.Gain, OnPressed, 500, 164).On(Bottom, y: 300),
            LetsGo = kit.Button("LetsGo", Palette.Go, OnPressed, 500, 164).On(Bottom, y: 300),
            Hint = kit.NoThanksButton("TapToContinue", OnPressed, HintStyle, 800)
                .On(Bottom, y: 140),
        ];
    }

    protected Button MakeAnywhere()
    {
        var anywhere = Element.New<Button>("Anywhere");
        anywhere.Stretch();
        anywhere.Click += OnPressed;
        return anywhere;
    }

    static GameplayMilestonesPrizeLayoutView MakePrizes()
    {
        var prizes = Element.New<GameplayMilestonesPrizeLayoutView>("Prizes");
        prizes.SetSize(new(1020, 300));
        return prizes;
    }
}
