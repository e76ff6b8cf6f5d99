using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.LevelEnd;

/// <summary>Creates the texts, prizes and buttons of the screen.</summary>
public abstract partial class AbstractLevelEndScreenView
{
    /// <summary>Height of the continue button above the lower edge, the same with and without an offer above it.</summary>
    const float ContinueButtonY = 180;
    static readonly Vector2 ContinueButtonSize = new(500, 164);

    static readonly TextStyle TitleStyle = new()
    {
        Size = 100,
        MinFontSize = 42,
        Colour = Palette.Gold,
        OutlineColour = Palette.Ink,
        OutlineWidth = 25,
        OutlineExtrusion = 8,
        InCapitals = true,
        Wraps = false,
    };

    static readonly TextStyle SubtitleStyle = TextStyles.BodyText with
    {
        Colour = Colour.White,
        Size = 44,
    };

    public GameplayMilestonesPrizeLayoutView Prizes { get; internal set; } = null!;

    public PaintBucketButtonView PaintBucketButton { get; private set; } = null!;

    public RvMultiplierView RvMultiplierView { get; private set; } = null!;

    protected PaintFlowView Paint { get; private set; } = null!;

    protected Label Title { get; private set; } = null!;

    protected Label Subtitle { get; private set; } = null!;

    Element CollectButton { get; set; } = null!;

    /// <summary>Button that replaces <see cref="CollectButton"/> if there is nothing to collect.</summary>
    Element LetsGoButton { get; set; } = null!;

    protected Element[] BuildTextsPrizesAndButtons(UiKit kit)
    {
        PaintBucketButton = new PaintBucketButtonView(kit);
        PaintBucketButton.Click += OnPaintBucketPressed;
        return
        [
            Title = kit.PlainText("", TitleStyle, 980).At(Top, y: -150),
            Subtitle = kit.PlainText("", SubtitleStyle, 900).At(Top, y: -285),
            Paint = new PaintFlowView().At(Top, y: -348),
            Prizes = BuildPrizeLayout().On(Bottom),
            PaintBucketButton.On(Bottom, y: 380),
            RvMultiplierView = new RvMultiplierView(kit).On(Bottom, y: 440),
            CollectButton = BuildContinueButton(kit, "Collect"),
            LetsGoButton = BuildContinueButton(kit, "LetsGo"),
        ];
    }

    Element BuildContinueButton(UiKit kit, string translationKey) =>
        kit.Button(
                translationKey,
                Palette.Amber,
                SkipOrContinue,
                ContinueButtonSize.X,
                ContinueButtonSize.Y
            )
            .On(Bottom, y: ContinueButtonY);

    protected Button BuildTapAnywhereButton()
    {
        var anywhere = new Button("Anywhere");
        anywhere.FillParent();
        anywhere.Click += SkipOrContinue;
        return anywhere;
    }

    static GameplayMilestonesPrizeLayoutView BuildPrizeLayout()
    {
        var prizes = new GameplayMilestonesPrizeLayoutView("Prizes");
        prizes.SetSize(new(1020, 300));
        return prizes;
    }
}
