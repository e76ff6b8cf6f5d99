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

    protected static readonly TextStyle SubtitleStyle = TextStyles.Subtitle(48);

    protected AbstractLevelEndScreenView()
    {
        var kit = new UiKit();
        Show = new(this, onFailure: ContinueAfterDelay);
        Title = kit.PlainText("", TitleStyle, 980).At(Top, y: -150);
        Subtitle = kit.PlainText("", SubtitleStyle, 900).At(Top, y: -285);
        Paint = new PaintFlowView().At(Top, y: -348);
        Prizes = new GameplayMilestonesPrizeLayoutView("Prizes");
        Prizes.SetSize(new(1020, 300));
        Prizes.On(Bottom);
        PaintBucketButton = new PaintBucketButtonView(kit, ContinueButtonSize).On(Bottom, y: 388);
        PaintBucketButton.Click += OnPaintBucketPressed;
        RvMultiplierView = new RvMultiplierView(kit).On(Bottom, y: 440);
        CollectButton = BuildContinueButton(kit, "Collect");
        ToMapButton = BuildContinueButton(kit, "ToMap");
        ToHomeButton = BuildContinueButton(kit, "ToHome");
    }

    public GameplayMilestonesPrizeLayoutView Prizes { get; internal set; }

    public PaintBucketButtonView PaintBucketButton { get; }

    public RvMultiplierView RvMultiplierView { get; }

    protected PaintFlowView Paint { get; }

    protected Label Title { get; }

    protected Label Subtitle { get; }

    Element CollectButton { get; }

    /// <summary>Button that appears if there is nothing to collect and the map opens next.</summary>
    Element ToMapButton { get; }

    /// <summary>Button that appears if there is nothing to collect and the home screen opens next.</summary>
    protected Element ToHomeButton { get; }

    /// <summary>The elements that every subclass adds to its <see cref="SplitView"/>, from back to front.</summary>
    protected Element[] TextsPrizesAndButtons =>
        [
            Title,
            Subtitle,
            Paint,
            Prizes,
            PaintBucketButton,
            RvMultiplierView,
            CollectButton,
            ToMapButton,
            ToHomeButton,
        ];

    Element BuildContinueButton(UiKit kit, string translationKey)
    {
        var button = kit.Button(
                translationKey,
                Palette.Amber,
                OnContinuePressed,
                ContinueButtonSize.X,
                ContinueButtonSize.Y
            )
            .On(Bottom, y: ContinueButtonY);
        button.Object.IsActive = false;
        return button;
    }

    protected Button BuildTapAnywhereButton()
    {
        var anywhere = new Button("Anywhere");
        anywhere.FillParent();
        anywhere.Click += SkipOrContinue;
        return anywhere;
    }
}
