using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>What is said about the country, and what can be pressed.</summary>
public abstract partial class AbstractLevelEndScreenView
{
    /// <summary>The way on stands here whatever is offered above it.</summary>
    const float WayOnHeight = 180;
    static readonly Vector2 WayOnSize = new(500, 164);

    static readonly TextStyle TitleStyle = new()
    {
        Size = 100,
        MinFontSize = 42,
        Colour = Palette.Gold,
        OutlineColour = Palette.Ink,
        OutlineWidth = 25,
        OutlineDrop = 8,
        InCapitals = true,
        Wraps = false,
    };

    static readonly TextStyle RemarkStyle = TextStyles.BodyText with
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

    protected Element[] MakeWords(Kit kit)
    {
        PaintBucket = PaintBucketButtonView.Make(kit);
        PaintBucket.Click += OnPaintBucketPressed;
        return
        [
            Title = kit.PlainText("", TitleStyle, 940).At(Top, y: -150),
            Remark = kit.PlainText("", RemarkStyle, 900).At(Top, y: -285),
            Paint = PaintFlowView.Make().At(Top, y: -348),
            Prizes = MakePrizes().On(Bottom),
            PaintBucket.On(Bottom, y: 380),
            RvMultiplierView = RvMultiplierView.Make(kit).On(Bottom, y: 440),
            Collect = MakeWayOn(kit, "Collect"),
            LetsGo = MakeWayOn(kit, "LetsGo"),
        ];
    }

    Element MakeWayOn(Kit kit, string term) =>
        kit.Button(term, Palette.Amber, OnPressed, WayOnSize.X, WayOnSize.Y)
            .On(Bottom, y: WayOnHeight);

    protected Button MakeAnywhere()
    {
        var anywhere = Element.New<Button>("Anywhere");
        anywhere.FillParent();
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
